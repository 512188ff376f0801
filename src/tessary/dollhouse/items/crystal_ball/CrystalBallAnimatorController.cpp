#include "tessary/dollhouse/items/crystal_ball/CrystalBallAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Dollhouse {

namespace {

using Ball = CrystalBallAnimatorController;

const engine::Registered<Ball> registered{
    engine::Registered<Ball>("CrystalBallAnimatorController")
        .Calls("PlayStarParticlesLeft", &Ball::PlayStarParticlesLeft)
        .Calls("PlayStarParticlesCenter", &Ball::PlayStarParticlesCenter)
        .Calls("PlayStarParticlesRight", &Ball::PlayStarParticlesRight)};

/// On which things show in the ball.
constexpr int STAR_LAYER = 1;

}

void CrystalBallAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("idleAnim", idleAnim);
    field("activeAnim", activeAnim);
    field("starShuffleAnim", starShuffleAnim);
    field("starBlessingAnim", starBlessingAnim);
    field("starCurseAnim", starCurseAnim);
    field("starParticlesLeft", starParticlesLeft);
    field("starParticlesCenter", starParticlesCenter);
    field("starParticlesRight", starParticlesRight);
    field("interactionSfx", interactionSfx);
    field("blessingSfx", blessingSfx);
    field("curseSfx", curseSfx);
}

void CrystalBallAnimatorController::PlayIdleAnimation() {
    Silence(interactionSound);
    PlayAnimation(idleAnim);
    SetEmptyState(STAR_LAYER);
}

void CrystalBallAnimatorController::PlayActiveAnimation() {
    Keep(interactionSound, interactionSfx);
    PlayAnimation(activeAnim);
    PlayAnimation(starShuffleAnim, STAR_LAYER);
}

float CrystalBallAnimatorController::PlayStarBlessingAnimation() {
    return PlayVerdict(starBlessingAnim, blessingSfx);
}

float CrystalBallAnimatorController::PlayStarCurseAnimation() {
    return PlayVerdict(starCurseAnim, curseSfx);
}

float CrystalBallAnimatorController::PlayVerdict(const std::string& clip, const Sfx& sfx) {
    PlaySfx(sfx);
    PlayAnimation(clip, STAR_LAYER);
    return Length(clip);
}

void CrystalBallAnimatorController::PlayStarParticlesLeft() {
    starParticlesLeft->Play();
}
void CrystalBallAnimatorController::PlayStarParticlesCenter() {
    starParticlesCenter->Play();
}
void CrystalBallAnimatorController::PlayStarParticlesRight() {
    starParticlesRight->Play();
}

}
