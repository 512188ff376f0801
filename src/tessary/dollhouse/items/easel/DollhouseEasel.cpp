#include "tessary/dollhouse/items/easel/DollhouseEasel.h"

#include <algorithm>

#include "engine/drawing/Sprite.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/dollhouse/items/easel/DollhousePaintBucket.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Random;
using Tessary::Shared::AnimalAnim;
using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseEasel> registered{"DollhouseEasel"};
}

void AnimalJumpAnim::Fields(engine::FieldVisitor& field) {
    field("heightLevel", heightLevel);
    field("anim", anim);
}

void DollhouseEasel::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("paintSpots", paintSpots);
    field("pawPaintSprites", pawPaintSprites);
    field("splashPaintSprites", splashPaintSprites);
    field("paintBucket", paintBucket);
    field("jumpAnimations", jumpAnimations);
    field("paintSplashSFX", paintSplashSFX);
    field("mopSFX", mopSFX);
    field("sfxVolume", sfxVolume);
}

Routine DollhouseEasel::Interact(Ref<DollhouseAnimal> animal) {
    bool hasPainted = false;
    const int actionCount = Random::Int(1, static_cast<int>(paintSpots.size()));
    for (int action = 0; action < actionCount; ++action) {
        if (EaselPaintSpot* const spot = TryGetRandomAvailablePaintSpot()) {
            const auto jump =
                std::ranges::find(jumpAnimations, spot->HeightLevel(), &AnimalJumpAnim::heightLevel);
            if (jump == jumpAnimations.end()) continue;
            co_await Paint(animal, *spot, jump->anim);
            hasPainted = true;
        } else if (!hasPainted) {
            co_await Clean(animal);
        }
    }
}

EaselPaintSpot* DollhouseEasel::TryGetRandomAvailablePaintSpot() const {
    std::vector<EaselPaintSpot*> available;
    for (const auto& spot : paintSpots)
        if (spot->IsAvailable()) available.push_back(spot.Get());
    return available.empty() ? nullptr : Random::Pick(available);
}

Routine DollhouseEasel::Paint(Ref<DollhouseAnimal> animal, Ref<EaselPaintSpot> spot, AnimalAnim jump) {
    const auto touch = animal->AnimController().PlayAnimation(jump, false);
    co_await PawArrives(touch);
    spot->Paint(Random::Pick(Random::Chance(0.5f) ? pawPaintSprites : splashPaintSprites),
                paintBucket->GetColor());
    Shared::AudioController::PlaySoundAt(Random::Pick(paintSplashSFX), Object(), sfxVolume);
    co_await touch;
    co_await animal->AnimController().PlayAnimation(AnimalAnimBundle::Happy, false);
}

Routine DollhouseEasel::Clean(Ref<DollhouseAnimal> animal) {
    for (const auto& spot : paintSpots) spot->Wipe();
    Shared::AudioController::PlaySoundAt(mopSFX, Object(), sfxVolume);
    co_await animal->AnimController().PlayAnimation(AnimalAnim::MopClean, false);
}

}
