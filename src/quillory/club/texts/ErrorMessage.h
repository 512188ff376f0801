#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Label;
}

namespace Quillory::Subscription::UI {

/// Says what went wrong, a sign before each line.
class ErrorMessage : public engine::Component {
public:
    /// Lines end with a line feed; empty ones are left out.
    void ShowError(std::string_view error);
    void Hide() { EnableComponents(false); }
    void EnableComponents(bool state);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override { Hide(); }

private:
    static constexpr char SEPERATOR = '\n';
    std::vector<Ref<engine::SceneObject>> enableOnDisplay;
    Ref<engine::Label> textComponent;
};

/// Copies what a label says.
class CopyToClipboardUtility : public engine::Component {
public:
    void CopyCodeToClipboard();

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> textField;
};

}
