#include "tessary/dollhouse/overlay/HexGamePlayButton.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Label.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<HexGamePlayButton> registered{"HexGamePlayButton"};
const engine::Registered<HexGamePlayButton3D> registered3D{"HexGamePlayButton3D"};
}

void HexGamePlayButton::Fields(engine::FieldVisitor& field) {
    PlayButtonBase::Fields(field);
    field("defaultTextPos", defaultTextPos);
    field("decimalTextPos", decimalTextPos);
    field("collectParticles", collectParticles);
    field("collectSfxList", collectSfxList);
}

void HexGamePlayButton::SetLevelNumber(int level) {
    PlayButtonBase::SetLevelNumber(level);
    levelNumberText->Object().SetAnchoredPosition(level < 100 ? decimalTextPos : defaultTextPos);
}

void HexGamePlayButton::PlayCollectParticles() {
    collectParticles->Play();
    Shared::AudioController::PlayRandomSound(collectSfxList);
}

void HexGamePlayButton::Hide(float time, float delay, Action callback) {
    StopIdleAnimation();
    PlayButtonBase::Hide(time, delay, std::move(callback));
}

}
