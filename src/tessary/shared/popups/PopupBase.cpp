#include "tessary/shared/popups/PopupBase.h"

#include "engine/sound/AudioClip.h"
#include "engine/ui/CanvasGroup.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using engine::Ease;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<PopupBase> registered{"PopupBase"};

/// Of a button at its corner.
constexpr float Overhang = 44;
}

void PopupBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("popupType", popupType);
    field("closeButton", closeButton);
    field("popupShowSfx", popupShowSfx);
    field("popupShowSfxVolume", popupShowSfxVolume);
}

void PopupBase::OnEnable() {
    if (closeButton) Listen(closeButton->OnClick, &PopupBase::OnCloseButtonClick);
}

void PopupBase::OnCloseButtonClick() {
    AudioController::PlayButtonClick();
    Close();
}

void PopupBase::EnableCloseButton(bool enable) {
    if (closeButton) closeButton->Object().SetActive(enable);
}

vec3 PopupBase::InitialScale() const {
    const float screen = Object().Parent()->LocalRect().size.x;
    return vec3(std::min(screen / (Object().LocalRect().size.x + 2 * Overhang), 1.0f));
}

void PopupBase::Show(float time) {
    Object().SetActive(true);
    TakeTaps(true);
    Object().SetLocalScale(0);
    Scale(InitialScale(), time, Ease::OutBack, {});
    AudioController::PlayOnce(popupShowSfx, popupShowSfxVolume);
}

void PopupBase::Hide(float time) {
    TakeTaps(false);
    Scale(vec3(0), time, Ease::InBack, {this, [this] { Object().SetActive(false); }});
}

void PopupBase::Scale(vec3 target, float time, Ease ease, Action callback) {
    AnimationsHelper::Scale(Object(), scaleTweenId, target, time,
                            {.easing = ease, .onEnd = std::move(callback)});
}

void PopupBase::TakeTaps(bool takes) {
    auto* group = Object().Find<engine::CanvasGroup>();
    if (!group) group = &Object().Add<engine::CanvasGroup>();
    group->SetInteractable(takes);
}

}
