#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"

#include <algorithm>

#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/animation/AnimationEventTrigger.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

using Tessary::Shared::AudioObject;

namespace Tessary::Dollhouse {

namespace {

constexpr float PRESS_TIME = 0.15f;

void End(Ref<AudioObject>& sound) {
    if (sound) sound->StopAndReturnToPool(0);
    sound = nullptr;
}

}

void EventSfx::Fields(engine::FieldVisitor& field) {
    field("eventName", eventName);
    field("sfx", sfx);
}

void ClickableBackgroundItemBase::Fields(engine::FieldVisitor& field) {
    DollhouseIdleItemBase::Fields(field);
    field("scaleObject", scaleObject);
    field("scaleMultiplier", scaleMultiplier);
    field("clickSfx", clickSfx);
    field("clickSfxList", clickSfxList);
    field("clickSfxVolume", clickSfxVolume);
    field("canCancelClickSfx", canCancelClickSfx);
    field("sfxEventTrigger", sfxEventTrigger);
    field("eventSfxList", eventSfxList);
}

void ClickableBackgroundItemBase::OnWake() {
    if (!scaleObject) scaleObject = Object();
    initScale = scaleObject->LocalScale();
}

void ClickableBackgroundItemBase::OnEnable() {
    if (sfxEventTrigger)
        Listen(sfxEventTrigger->OnEventWithNameTriggered, &ClickableBackgroundItemBase::OnAnimationEvent);
}

void ClickableBackgroundItemBase::Init(bool isLocked) {
    IsClickEnabled = !isLocked;
}

// --- taps --------------------------------------------------------------------------------------------------

void ClickableBackgroundItemBase::Press(float scale) {
    pressing = engine::Tween::Scale(*scaleObject, initScale * scale, PRESS_TIME);
}

void ClickableBackgroundItemBase::OnClickStart(vec3) {
    isBeingClicked = true;
    Press(scaleMultiplier);
}

void ClickableBackgroundItemBase::OnClickEnd(vec3) {
    if (!std::exchange(isBeingClicked, false)) return;
    Press(1);
    End(eventAudioObject);
    OnItemClicked();
    PlayClickSfx();
}

void ClickableBackgroundItemBase::OnClickCanceled(vec3) {
    if (std::exchange(isBeingClicked, false)) Press(1);
}

// --- sounds ------------------------------------------------------------------------------------------------

AudioObject* ClickableBackgroundItemBase::PlaySfx(const Asset<engine::AudioClip>& sfx, bool isKept) const {
    if (!sfx) return nullptr;
    return Shared::AudioController::PlaySoundOnObject(
        sfx, &Object(), {.spatial = true, .volume = clickSfxVolume, .returnToPoolAfter = !isKept});
}

void ClickableBackgroundItemBase::PlayClickSfx() {
    StopClickSfx();
    AudioObject* sound =
        PlaySfx(clickSfxList.empty() ? clickSfx : engine::Random::Pick(clickSfxList), canCancelClickSfx);
    if (canCancelClickSfx) clickAudioObject = sound;
}

void ClickableBackgroundItemBase::StopClickSfx() {
    End(clickAudioObject);
}

void ClickableBackgroundItemBase::OnAnimationEvent(const std::string& eventName) {
    End(eventAudioObject);
    const auto found = std::ranges::find(eventSfxList, eventName, &EventSfx::eventName);
    if (found != eventSfxList.end()) eventAudioObject = PlaySfx(found->sfx, true);
}

}
