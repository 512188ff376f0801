#include "tessary/shared/ui/panels/UIControllerBase.h"

#include "engine/ui/Image.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/panels/UIControllerBackground.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<UIControllerBase> registered{"UIControllerBase"};
const engine::Registered<UIControllerTabButton> registeredTab{"UIControllerTabButton"};
}

// --- UIControllerBase --------------------------------------------------------------------------------------

void UIControllerBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("background", background);
    field("closeButton", closeButton);
}

void UIControllerBase::OnWake() {
    TryInitialize();
}

void UIControllerBase::TryInitialize() {
    background->TryInitialize();
}

void UIControllerBase::OnEnable() {
    Listen(closeButton->OnClick, &UIControllerBase::OnCloseButtonClicked);
}

void UIControllerBase::OnCloseButtonClicked() {
    AudioController::PlayButtonClick();
    Hide(0);
}

void UIControllerBase::Show(float showTime) {
    isShown = true;
    OnShown();
    Object().SetActive(true);
    background->Show(showTime, {});
}

void UIControllerBase::Hide(float hideTime, Action callback) {
    const bool wasShown = std::exchange(isShown, false);
    background->Hide(hideTime, {this, [this, wasShown, callback] {
                                    if (wasShown) OnHidden();
                                    Object().SetActive(false);
                                    callback();
                                }});
}

void UIControllerBase::EnableCloseButton(bool enable) {
    closeButton->Object().SetActive(enable);
}

// --- UIControllerTabButton ---------------------------------------------------------------------------------

void UIControllerTabButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("button", button);
    field("image", image);
    field("selected", selected);
    field("deselected", deselected);
}

void UIControllerTabButton::OnEnable() {
    Listen(button->OnClick, &UIControllerTabButton::OnClicked);
}

void UIControllerTabButton::OnClicked() {
    AudioController::PlayButtonClick();
    if (isSelected) return;

    Select(true);
    OnSelected();
}

void UIControllerTabButton::Select(bool select) {
    isSelected = select;
    image->SetSprite(isSelected ? selected : deselected);
}

bool UIControllerTabButton::Interactable() const {
    return button->Interactable();
}

void UIControllerTabButton::SetInteractable(bool interactable) {
    button->SetInteractable(interactable);
}

}
