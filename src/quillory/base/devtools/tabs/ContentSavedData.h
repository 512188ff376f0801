#pragma once
#include <vector>

#include "quillory/base/snapshots/GameSnapshot.h"
#include "quillory/Quillory.h"

namespace engine {
class Button;
class Dropdown;
class Label;
}

namespace Quillory {

class ConfirmationDialogPopup;
class ContentSavedData;
class CreateSnapshotPopup;
class LoginForm;

/// One snapshot in the list, with a button that puts it back and one that deletes it.
class SavedDataSnapshotEntry : public engine::Component {
public:
    void Init(ContentSavedData& content, const SavedDataManager::GameSnapshot& snapshot);
    const SavedDataManager::GameSnapshot& GetSnapshot() const { return snapshot; }

    // --- buttons
    void OnClickLoad();
    void OnClickDelete();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> label;
    Ref<ConfirmationDialogPopup> confirmation_popup;
    SavedDataManager::GameSnapshot snapshot;
};

/// The tab "Saved Data": snapshots of everything that the game keeps, on the device or on the publisher's
/// server, which first wants to know who asks.
class ContentSavedData : public engine::Component {
public:
    ConfirmationDialogPopup& GetPopup() const { return *popup; }

    // --- buttons
    void OnCreateClicked();
    void OnResetClicked();
    void OnRefreshEntriesClicked();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override { DestroySnapshotEntries(); }

private:
    using Snapshot = SavedDataManager::GameSnapshot;
    using Message = SavedDataManager::Message;
    enum class SortByParameter { Name, Date };
    enum class SortByOrder { ASC, DSC };

    void ShowStorage();
    Routine CreateSnapshotEntries();
    void DestroySnapshotEntries();
    void Sort();
    Routine OnSaveSnapshot(std::string name);
    void OnSnapshotDeleted(const Snapshot& snapshot);
    void OnReceivedMessage(const Message& message);
    void ResetInfoText();

    SavedDataManager::SnapshotStorageType storage_type = SavedDataManager::SnapshotStorageType::Local;
    Ref<SavedDataSnapshotEntry> row_template;
    Ref<ConfirmationDialogPopup> popup;
    Ref<engine::Label> info_text;
    Ref<engine::SceneObject> snapshots_group;
    Ref<CreateSnapshotPopup> create_snapshot_popup;
    /// Here, or on the server.
    Ref<engine::Dropdown> storage_dropdown;
    Ref<engine::Dropdown> sort_parameter_dropdown;
    Ref<engine::Dropdown> sort_order_dropdown;
    Ref<LoginForm> login_screen;
    /// In the order in which they are shown.
    std::vector<Ref<SavedDataSnapshotEntry>> entries;
};

}
