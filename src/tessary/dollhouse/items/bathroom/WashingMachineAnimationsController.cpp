#include "tessary/dollhouse/items/bathroom/WashingMachineAnimationsController.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<WashingMachineAnimationsController> registered{"WashingMachineAnimationsController"};

constexpr std::string_view OPEN_EVENT = "open";
constexpr std::string_view ITEMS_EVENT = "items";
constexpr std::string_view CLOSE_EVENT = "close";

}

void WashingMachineAnimationsController::Fields(engine::FieldVisitor& field) {
    ItemSpineAnimationsController::Fields(field);
    field("drum", drum);
    field("bubbles", bubbles);
    field("idleEmptyAnim", idleEmptyAnim);
    field("idleFullAnim", idleFullAnim);
    field("activeAnim", activeAnim);
    field("clickAnim", clickAnim);
    field("objectAppearAnim", objectAppearAnim);
    field("defaultSkinName", defaultSkinName);
    field("objectSkinNames", objectSkinNames);
    field("throwItemsInsideSfx", throwItemsInsideSfx);
    field("openSfx", openSfx);
    field("closeSfx", closeSfx);
    field("activeNormalSfx", activeNormalSfx);
    field("activeIntenseSfx", activeIntenseSfx);
    field("finishedSfx", finishedSfx);
}

void WashingMachineAnimationsController::OnWake() {
    ItemSpineAnimationsController::OnWake();
    Listen(skeletonAnimation->Animations().OnEvent, &WashingMachineAnimationsController::OnSkeletonEvent);
}

void WashingMachineAnimationsController::Pause() {
    ItemSpineAnimationsController::Pause();
    drum->timeScale = 0;
}

void WashingMachineAnimationsController::Resume() {
    ItemSpineAnimationsController::Resume();
    drum->timeScale = 1;
}

engine::TrackEntryRef WashingMachineAnimationsController::Play(const std::string& name, bool loop,
                                                               Action onComplete) {
    drum->Animations().Play(name, 0, loop);
    return PlayAnimation(name, loop, std::move(onComplete));
}

void WashingMachineAnimationsController::OnSkeletonEvent(engine::TrackEntry&, const std::string& name) {
    if (name == OPEN_EVENT) PlaySfx(openSfx);
    if (name == ITEMS_EVENT) PlaySfx(throwItemsInsideSfx);
    if (name == CLOSE_EVENT) PlaySfx(closeSfx);
}

void WashingMachineAnimationsController::PlayIdleEmptyAnimation() {
    ResetSkin();
    Silence(activeSound);
    bubbles->StopEmitting();
    Play(idleEmptyAnim, true);
}

void WashingMachineAnimationsController::PlayIdleFullAnimation() {
    Silence(activeSound);
    Play(idleFullAnim, true);
}

engine::TrackEntryRef WashingMachineAnimationsController::PlayClickAnimation(Action onAddedItems,
                                                                             Action onAnimationCompleted) {
    auto entry = Play(clickAnim, false, std::move(onAnimationCompleted));
    if (!entry) return nullptr;
    // Only the first load counts.
    entry->OnEvent.Add(this, [this, onAddedItems](const std::string& name) {
        if (name != ITEMS_EVENT || hasItemsInside) return;
        SetRandomSkin();
        onAddedItems();
    });
    return entry;
}

void WashingMachineAnimationsController::PlayActiveAnimation() {
    Keep(activeSound, hasItemsInside ? activeIntenseSfx : activeNormalSfx);
    bubbles->Play();
    Play(activeAnim, true);
}

engine::TrackEntryRef WashingMachineAnimationsController::PlayObjectAppearAnimation() {
    Silence(activeSound);
    bubbles->StopEmitting();
    PlaySfx(finishedSfx);
    return Play(objectAppearAnim, false);
}

void WashingMachineAnimationsController::SetRandomSkin() {
    hasItemsInside = true;
    if (!objectSkinNames.empty()) SetSkin(engine::Random::Pick(objectSkinNames));
}

void WashingMachineAnimationsController::ResetSkin() {
    hasItemsInside = false;
    SetSkin(defaultSkinName);
}

}
