#include "tessary/dollhouse/items/easel/DollhouseEasel.h"

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Sprite.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/dollhouse/items/easel/DollhousePaintBucket.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Random;
using engine::Tween;
using Tessary::Shared::AnimalAnim;
using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseEasel> registered{"DollhouseEasel"};

/// Seconds.
constexpr float LEAP_TIME = 0.35f;
}

void AnimalJumpAnim::Fields(engine::FieldVisitor& field) {
    field("heightLevel", heightLevel);
    field("anim", anim);
    field("pawPos", pawPos);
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
    field("mopParticles", mopParticles);
    field("sfxVolume", sfxVolume);
}

void DollhouseEasel::FindFaults(std::vector<std::string>& faults) {
    DollhouseItemBase::FindFaults(faults);
    for (const auto& spot : paintSpots)
        if (!std::ranges::count(jumpAnimations, spot->HeightLevel(), &AnimalJumpAnim::heightLevel))
            faults.push_back("no jump reaches " + spot->Object().name);
}

Routine DollhouseEasel::Interact(Ref<DollhouseAnimal> animal) {
    bool hasPainted = false;
    const int actionCount = Random::Int(1, static_cast<int>(paintSpots.size()));
    for (int action = 0; action < actionCount; ++action) {
        if (EaselPaintSpot* const spot = TryGetRandomAvailablePaintSpot()) {
            const auto jump =
                std::ranges::find(jumpAnimations, spot->HeightLevel(), &AnimalJumpAnim::heightLevel);
            if (jump == jumpAnimations.end()) continue;
            co_await Paint(animal, *spot, *jump);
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

Routine DollhouseEasel::Paint(Ref<DollhouseAnimal> animal, Ref<EaselPaintSpot> spot, AnimalJumpAnim jump) {
    constexpr float TAKE_OFF_TIME = 0.1f;
    // Its paw meets the spot, and it comes down beside it.
    const vec3 top = spot->Object().Position() - jump.pawPos;
    const vec3 ground(top.x, animal->Position().y, animal->Position().z);
    const auto touch = animal->AnimController().PlayAnimation(jump.anim, false);
    leaping = Tween::Move(animal->Object(), {top.x, top.y, ground.z}, LEAP_TIME,
                          {.delay = TAKE_OFF_TIME, .easing = engine::Ease::OutQuad});
    co_await PawArrives(touch);
    leaping = Tween::Move(animal->Object(), ground, LEAP_TIME, {.easing = engine::Ease::InQuad});
    spot->Paint(Random::Pick(Random::Chance(0.5f) ? pawPaintSprites : splashPaintSprites),
                paintBucket->GetColor());
    Shared::AudioController::PlaySoundAt(Random::Pick(paintSplashSFX), Object(), sfxVolume);
    co_await touch;
    co_await animal->AnimController().PlayAnimation(AnimalAnimBundle::Happy, false);
}

void DollhouseEasel::Rest(DollhouseAnimal& animal) {
    DollhouseItemBase::Rest(animal);
    leaping.Cancel();
    mopParticles->StopEmitting();
}

Routine DollhouseEasel::Clean(Ref<DollhouseAnimal> animal) {
    // From before the middle of the canvas.
    const vec3 place(Object().Position().x, animal->Position().y, animal->Position().z);
    leaping = Tween::Move(animal->Object(), place, LEAP_TIME, {.easing = engine::Ease::InOutQuad});
    mopParticles->Play();
    for (const auto& spot : paintSpots) spot->Wipe();
    Shared::AudioController::PlaySoundAt(mopSFX, Object(), sfxVolume);
    co_await animal->AnimController().PlayAnimation(AnimalAnim::MopClean, false);
    mopParticles->StopEmitting();
}

}
