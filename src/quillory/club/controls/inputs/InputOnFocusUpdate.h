#pragma once
#include "quillory/Quillory.h"

namespace engine {
class Button;
class Image;
class InputField;
class Sprite;
}

namespace Quillory::Subscription::UI {

/// Shows by the line under a text input whether it is being typed into. An address that is too long for it
/// ends in "…" meanwhile.
class InputOnFocusUpdate : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

    Ref<engine::InputField> inputField;

private:
    void FocusChanged(bool hasFocus);

    Ref<engine::Image> seperatorImage;
    engine::Color placeholderTextColor;
    engine::Color textCompontentColor;
};

/// An input for a password. An eye beside it shows what was typed, and hides it again.
class PasswordAsteriskUpdate : public InputOnFocusUpdate {
public:
    void SetHidden();
    void SetVisible();
    void SetIconVisible(bool state);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void ValueChanged(const std::string& value);
    void EyeClicked();

    Ref<engine::Button> showPasswordButton;
    Ref<engine::Image> eyeIconImage;
    Asset<engine::Sprite> showIconSprite;
    Asset<engine::Sprite> hideIconSprite;
    int hiddenCharSize = 200;
    int visibleCharSize = 75;
};

}
