#include "quillory/base/devtools/tabs/ContentSavedData.h"

#include "engine/text/Culture.h"
#include "engine/text/EnumNames.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Dropdown.h"
#include "quillory/base/device/TimeUtils.h"
#include "quillory/base/devtools/console/ConfirmationDialogPopup.h"
#include "quillory/base/devtools/tabs/saved_data/CreateSnapshotPopup.h"
#include "quillory/base/devtools/tabs/saved_data/LoginForm.h"
#include "quillory/base/snapshots/GameSnapshotController.h"

using Quillory::SavedDataManager::GameSnapshotController;
using Quillory::SavedDataManager::SnapshotStorageType;

namespace Quillory {

namespace {

const engine::Registered<SavedDataSnapshotEntry> registeredEntry{
    engine::Registered<SavedDataSnapshotEntry>("SavedDataSnapshotEntry")
        .Calls("OnClickLoad", &SavedDataSnapshotEntry::OnClickLoad)
        .Calls("OnClickDelete", &SavedDataSnapshotEntry::OnClickDelete)};
const engine::Registered<ContentSavedData> registered{
    engine::Registered<ContentSavedData>("ContentSavedData")
        .Calls("OnCreateClicked", &ContentSavedData::OnCreateClicked)
        .Calls("OnResetClicked", &ContentSavedData::OnResetClicked)
        .Calls("OnRefreshEntriesClicked", &ContentSavedData::OnRefreshEntriesClicked)};

std::string Trimmed(const std::string& text, const char* what) {
    const auto first = text.find_first_not_of(what);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(what) + 1 - first);
}

template <class E>
std::vector<std::string> MemberNames() {
    std::vector<std::string> names;
    for (const auto& member : engine::NamesOf<E>().members) names.emplace_back(member.name);
    return names;
}

}

// --- one snapshot

void SavedDataSnapshotEntry::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("label", label);
}

void SavedDataSnapshotEntry::Init(ContentSavedData& content,
                                  const SavedDataManager::GameSnapshot& newSnapshot) {
    snapshot = newSnapshot;
    confirmation_popup = content.GetPopup();
    label->SetText(snapshot.creation_date.Format("yyyy-MM-dd HH:mm:ss") + " " +
                   Trimmed(snapshot.name, "/\\"));
}

void SavedDataSnapshotEntry::OnClickLoad() {
    GameSnapshotController::Load(snapshot);
}

void SavedDataSnapshotEntry::OnClickDelete() {
    confirmation_popup->Present(
        "Delete '" + snapshot.name + "' snapshot?", "Cancel", "Delete", {},
        {engine::Forever, [snapshot = snapshot] { GameSnapshotController::RemoveSnapshot(snapshot); }});
}

// --- the tab

void ContentSavedData::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("storage_type", storage_type);
    field("row_template", row_template);
    field("popup", popup);
    field("info_text", info_text);
    field("snapshots_group", snapshots_group);
    field("create_snapshot_popup", create_snapshot_popup);
    field("storage_dropdown", storage_dropdown);
    field("sort_parameter_dropdown", sort_parameter_dropdown);
    field("sort_order_dropdown", sort_order_dropdown);
    field("login_screen", login_screen);
}

void ContentSavedData::OnWake() {
    storage_dropdown->SetOptions(MemberNames<SnapshotStorageType>());
    storage_dropdown->SetWithoutNotice(static_cast<int>(storage_type));
    sort_parameter_dropdown->SetOptions(MemberNames<SortByParameter>());
    sort_parameter_dropdown->SetWithoutNotice(static_cast<int>(SortByParameter::Date));
    sort_order_dropdown->SetOptions(MemberNames<SortByOrder>());
    sort_order_dropdown->SetWithoutNotice(static_cast<int>(SortByOrder::DSC));
}

void ContentSavedData::OnEnable() {
    Listen(storage_dropdown->OnChanged, [this](int value) {
        storage_type = static_cast<SnapshotStorageType>(value);
        ResetInfoText();
        ShowStorage();
    });
    Listen(sort_parameter_dropdown->OnChanged, [this](int) { Sort(); });
    Listen(sort_order_dropdown->OnChanged, [this](int) { Sort(); });
    Listen(create_snapshot_popup->ConfirmedEvent,
           [this](const std::string& name) { Run(OnSaveSnapshot(name)); });
    Listen(login_screen->LoggedInEvent, &ContentSavedData::OnRefreshEntriesClicked);
    Listen(GameSnapshotController::MessageEvent, &ContentSavedData::OnReceivedMessage);
    Listen(GameSnapshotController::OnSnapshotDeletedEvent, &ContentSavedData::OnSnapshotDeleted);
    Listen(GameSnapshotController::FailedCommunicatingWithServerEvent,
           [this] { OnReceivedMessage({"Failed communicating with server.", Message::Type::Error}); });
    ShowStorage();
}

void ContentSavedData::ShowStorage() {
    const bool wantsLogin =
        storage_type == SnapshotStorageType::Online && !GameSnapshotController::HasSessionToken();
    login_screen->Object().SetActive(wantsLogin);
    DestroySnapshotEntries();
    if (!wantsLogin) Run(CreateSnapshotEntries());
}

Routine ContentSavedData::CreateSnapshotEntries() {
    const SnapshotStorageType asked = storage_type;
    const std::vector<Snapshot> snapshots = co_await GameSnapshotController::GetSnapshots(asked);
    if (storage_type != asked) co_return;  // the server took its time
    DestroySnapshotEntries();
    for (const Snapshot& snapshot : snapshots) {
        auto& row = engine::Instantiate(*row_template, snapshots_group.Get());
        row.Init(*this, snapshot);
        entries.emplace_back(row);
    }
    Sort();
}

void ContentSavedData::DestroySnapshotEntries() {
    for (const auto& entry : std::exchange(entries, {}))
        if (entry) entry->Object().Destroy();
}

void ContentSavedData::Sort() {
    const bool isDescending = sort_order_dropdown->Value() != static_cast<int>(SortByOrder::ASC);
    const bool isByName = sort_parameter_dropdown->Value() == static_cast<int>(SortByParameter::Name);
    std::ranges::stable_sort(entries, [&](const auto& left, const auto& right) {
        const Snapshot& a = (isDescending ? right : left)->GetSnapshot();
        const Snapshot& b = (isDescending ? left : right)->GetSnapshot();
        return isByName ? engine::CompareNames(a.name, b.name) < 0 : a.creation_date < b.creation_date;
    });
    for (const auto& entry : entries) entry->Object().SetLastSibling();
}

Routine ContentSavedData::OnSaveSnapshot(std::string name) {
    ResetInfoText();
    GameSnapshotController::CreateSnapshot(Trimmed(name, " \t\r\n"), storage_type);
    // The upload goes on by itself.
    if (storage_type == SnapshotStorageType::Online) co_await TimeUtils::WaitRealSeconds(1);
    co_await CreateSnapshotEntries();
}

void ContentSavedData::OnCreateClicked() {
    create_snapshot_popup->Show();
}

void ContentSavedData::OnResetClicked() {
    ResetInfoText();
    GameSnapshotController::ResetSavedData();
}

void ContentSavedData::OnRefreshEntriesClicked() {
    ResetInfoText();
    Run(CreateSnapshotEntries());
}

void ContentSavedData::OnSnapshotDeleted(const Snapshot& snapshot) {
    if (snapshot.storage_type != storage_type) return;
    OnReceivedMessage({"Deleted '" + snapshot.name + "' snapshot", Message::Type::Success});
    Run(CreateSnapshotEntries());
}

void ContentSavedData::OnReceivedMessage(const Message& message) {
    info_text->SetText(message.text);
    info_text->SetColor(message.GetTextColor());
}

void ContentSavedData::ResetInfoText() {
    info_text->SetText("");
}

}
