#include "quillory/club/controls/inputs/InputOnFocusUpdate.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/club/texts/ShowBeginning.h"

using engine::Color;
using engine::InputField;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<InputOnFocusUpdate> registeredFocus{"InputOnFocusUpdate"};
const engine::Registered<PasswordAsteriskUpdate> registeredPassword{"PasswordAsteriskUpdate"};

constexpr Color GREY{0.5f, 0.5f, 0.5f, 1};
constexpr Color BLACK{0, 0, 0, 1};
constexpr char32_t MASK = U'\u2219';

}

void InputOnFocusUpdate::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("inputField", inputField);
    field("seperatorImage", seperatorImage);
}

void InputOnFocusUpdate::OnEnable() {
    if (inputField->placeholder) placeholderTextColor = inputField->placeholder->GetColor();
    textCompontentColor = inputField->label->GetColor();
    Listen(inputField->OnFocus, &InputOnFocusUpdate::FocusChanged);
    seperatorImage->SetColor(GREY);
}

void InputOnFocusUpdate::FocusChanged(bool hasFocus) {
    seperatorImage->SetColor(hasFocus ? BLACK : GREY);
    if (!hasFocus) {
        if (inputField->GetContent() == InputField::Content::Email)
            ShowBeginning(*inputField->label, inputField->GetText());
        return;
    }
    inputField->SetContent(inputField->GetContent());  // shows all of it again
    // A screen may have coloured a faulty input.
    if (inputField->placeholder) inputField->placeholder->SetColor(placeholderTextColor);
    inputField->label->SetColor(textCompontentColor);
}

void PasswordAsteriskUpdate::Fields(engine::FieldVisitor& field) {
    InputOnFocusUpdate::Fields(field);
    field("showPasswordButton", showPasswordButton);
    field("eyeIconImage", eyeIconImage);
    field("showIconSprite", showIconSprite);
    field("hideIconSprite", hideIconSprite);
    field("hiddenCharSize", hiddenCharSize);
    field("visibleCharSize", visibleCharSize);
}

void PasswordAsteriskUpdate::OnEnable() {
    InputOnFocusUpdate::OnEnable();
    inputField->SetMask(MASK);
    Listen(showPasswordButton->OnClick, &PasswordAsteriskUpdate::EyeClicked);
    Listen(inputField->OnChanged, &PasswordAsteriskUpdate::ValueChanged);
    SetHidden();
    SetIconVisible(!inputField->GetText().empty());
}

void PasswordAsteriskUpdate::SetHidden() {
    eyeIconImage->SetSprite(showIconSprite);
    inputField->SetContent(InputField::Content::Password);
    inputField->label->SetFontSize(static_cast<float>(hiddenCharSize));
}

void PasswordAsteriskUpdate::SetVisible() {
    eyeIconImage->SetSprite(hideIconSprite);
    inputField->SetContent(InputField::Content::Standard);
    inputField->label->SetFontSize(static_cast<float>(visibleCharSize));
}

void PasswordAsteriskUpdate::SetIconVisible(bool state) {
    eyeIconImage->Object().SetActive(state);
}

void PasswordAsteriskUpdate::ValueChanged(const std::string& value) {
    SetIconVisible(!value.empty());
    if (value.empty()) SetHidden();
}

void PasswordAsteriskUpdate::EyeClicked() {
    if (inputField->GetText().empty()) return;
    if (inputField->GetContent() == InputField::Content::Standard) {
        SetHidden();
    } else {
        SetVisible();
    }
}

}
