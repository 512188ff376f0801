#include "tessary/shared/animation/characters/RewardChestAnimationsControllerUI.h"

#include "engine/animation/SkeletonGraphic.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/animation/AnimationsHelper.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<RewardChestAnimationsControllerUI> registered{"RewardChestAnimationsControllerUI"};

}

void RewardChestAnimationsControllerUI::Init() {
    animController.emplace(*skeletonGraphic);
    initScale = Object().LocalScale();
}

void RewardChestAnimationsControllerUI::Show(float time) {
    AnimationsHelper::Scale(Object(), scaleTweenId, initScale, time, {.easing = engine::Ease::OutBack});
}

void RewardChestAnimationsControllerUI::Hide(float time) {
    StopIdleSfx();
    AnimationsHelper::Scale(Object(), scaleTweenId, vec3(0), time, {.easing = engine::Ease::InBack});
}

void RewardChestAnimationsControllerUI::PlayIdleAnimation() {
    PlayAnimation(idleAnim, true, {});
    StopIdleSfx();
    if (idleSfx) idleAudioObject = AudioController::PlaySound(idleSfx, {.loop = true});
}

void RewardChestAnimationsControllerUI::PlayOpenAnimation(Action callback) {
    StopIdleSfx();
    PlayAnimation(openAnim, false, {this, [this, callback = std::move(callback)] {
                                        callback();
                                        PlayAnimation(openIdleAnim, true, {});
                                    }});
    AudioController::PlayOnce(openSfx);
}

void RewardChestAnimationsControllerUI::PlayAnimation(const std::string& name, bool loop, Action callback) {
    animController->PlayAnimation(name, 0, loop, std::move(callback));
}

void RewardChestAnimationsControllerUI::StopIdleSfx() {
    if (idleAudioObject) idleAudioObject->StopAndReturnToPool(0);
    idleAudioObject = nullptr;
}

void RewardChestAnimationsControllerUI::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonGraphic", skeletonGraphic);
    field("idleAnim", idleAnim);
    field("openAnim", openAnim);
    field("openIdleAnim", openIdleAnim);
    field("idleSfx", idleSfx);
    field("openSfx", openSfx);
}

}
