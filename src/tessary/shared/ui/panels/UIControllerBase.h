#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Sprite;
}

namespace Tessary::Shared::UI {

class ButtonBase;
class UIControllerBackground;

/// A view that fills the screen, with a background that fades and a button that closes it.
class UIControllerBase : public Component {
public:
    static constexpr float SHOW_TIME = 0;
    static constexpr float HIDE_TIME = 0;

    Event<> OnShown;
    /// Only if it was shown.
    Event<> OnHidden;

    virtual void Show(float showTime = SHOW_TIME);
    /// Calls back once the background has faded and the object is switched off.
    virtual void Hide(float hideTime = HIDE_TIME, Action callback = {});
    bool IsShown() const { return isShown; }

    virtual void TryInitialize();
    void EnableCloseButton(bool enable);
    void OnCloseButtonClicked();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

    Ref<UIControllerBackground> background;
    Ref<ButtonBase> closeButton;

private:
    bool isShown = false;
};

/// A tab of such a view, which deselects the others.
class UIControllerTabButton : public Component {
public:
    Event<> OnSelected;

    void Select(bool select);
    void OnClicked();
    bool Interactable() const;
    void SetInteractable(bool interactable);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<ButtonBase> button;
    Ref<engine::Image> image;
    Asset<engine::Sprite> selected;
    Asset<engine::Sprite> deselected;
    bool isSelected = false;
};

}
