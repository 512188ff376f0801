#pragma once
#include "quillory/Quillory.h"

namespace engine {
class InputField;
class Label;
}

namespace Quillory::Subscription::UI {

/// Shows a number input as one box for each digit, with a caret of its own.
class NumberInputController : public engine::Component {
public:
    void SetText(const std::string& value);
    void OnValueChanged(const std::string& value) { SetText(value); }
    void SetCaretEnabled(bool enabled);
    void SetCaretPosition(engine::SceneObject& transform);
    void BlinkCaret();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    Ref<engine::InputField> inputField;
    Ref<engine::SceneObject> caret;
    std::vector<Ref<engine::Label>> digitFields;
    Ref<engine::SceneObject> currentCaretPositionTransform;
    bool caretEnabled = false;
    float timer = 0;
    /// Of the time; the caret is seen while it runs forwards.
    float multiplier = 2;
};

}
