#include "tessary/shared/animation/characters/NpcAnimationsControllerWithDirections.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/animation/characters/AnnoyingAlienAnimationsController.h"
#include "tessary/shared/animation/characters/BitterAppleAnimationsController.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<AnnoyingAlienAnimationsController> registeredAlien{
    "AnnoyingAlienAnimationsController"};
const engine::Registered<BitterAppleAnimationsController> registeredApple{"BitterAppleAnimationsController"};

}

void NpcAnimationRecord::Fields(engine::FieldVisitor& field) {
    field("animName", animName);
    field("sfxList", sfxList);
    field("isOneShotSfx", isOneShotSfx);
}

engine::TrackEntryRef NpcAnimationsControllerBase::Play(const NpcAnimationRecord& animation, bool loop,
                                                        Direction dir, Action onComplete, bool playSfx) {
    auto entry = animController->PlayAnimation(animation.animName, MAIN_TRACK, loop, std::move(onComplete));
    PlayDirectionAnimation(dir);
    TryPlaySfx(animation, loop, playSfx);
    return entry;
}

void NpcAnimationsControllerBase::PlayDirectionAnimation(Direction dir) {
    const std::string& name = dir == Direction::Right  ? rightAnim
                              : dir == Direction::Left ? leftAnim
                                                       : frontAnim;
    animController->PlayAnimation(name, DIRECTION_TRACK, true);
}

void NpcAnimationsControllerBase::TryPlaySfx(const NpcAnimationRecord& animation, bool loop, bool playSfx) {
    StopSfx();
    if (!playSfx) return;
    const bool isKept = !animation.isOneShotSfx;
    AudioObject* sound = AudioController::PlayRandomSoundOnObject(
        animation.sfxList, &Object(),
        {.spatial = isSfxSpatial, .loop = isKept && loop, .returnToPoolAfter = !isKept});
    if (isKept) audioObject = sound;
}

void NpcAnimationsControllerBase::StopSfx() {
    if (audioObject) audioObject->StopAndReturnToPool(0);
    audioObject = nullptr;
}

void NpcAnimationsControllerBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("skeletonAnimation", skeletonAnimation);
    field("frontAnim", frontAnim);
    field("leftAnim", leftAnim);
    field("rightAnim", rightAnim);
    field("isSfxSpatial", isSfxSpatial);
}

void AnnoyingAlienAnimationsController::Fields(engine::FieldVisitor& field) {
    NpcAnimationsControllerWithDirections::Fields(field);
    field("headBone", headBone);
}

}
