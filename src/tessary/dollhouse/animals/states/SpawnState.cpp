#include "tessary/dollhouse/animals/states/SpawnState.h"

#include "engine/animation/SkeletonRenderer.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/OtherAnimals.h"
#include "tessary/dollhouse/House.h"
#include "tessary/effects/VfxPools.h"

namespace Tessary::Dollhouse {

using Shared::AnimalAnimationsController;
using Shared::AnimalAnimBundle;

void SpawnState::Enter() {
    animal.ScaleMultiplier = 0;
    animal.UpdateSize();
    Animations().ResetTrack(Shared::AnimationTrack::Direction);
    appearing = animal.Run(Appear());
}

void SpawnState::Execute() {
    constexpr float SCALE_TIME = 0.15f;
    animal.ScaleMultiplier = std::min(animal.ScaleMultiplier + engine::Time::Delta() / SCALE_TIME, 1.0f);
}

void SpawnState::Exit() {
    animal.ScaleMultiplier = 1;
    animal.Stop(appearing);
}

Routine SpawnState::Appear() {
    co_await ShowPower();
    while (!TrySetNextState()) co_await Animations().PlayAnimation(AnimalAnimBundle::Idle, false);
}

Routine SpawnState::ShowPower() {
    constexpr float EFFECT_TIME = 1;
    const auto& data = animal.Data();
    const auto power = Animations().PlayAnimation(
        AnimalAnimationsController::GetPowerAnim(static_cast<int>(data.ColorTypes.size())), false);
    engine::Answer<> faded;
    auto* const vfx = animal.Others().VfxPool().TryGetVfx(data.VfxType, animal.Object().Parent());
    if (vfx) {
        vfx->Object().SetPosition(animal.Position());
        vfx->TrySetAnimalToFollow(data.Species, data.ColorTypes, animal.SkeletonAnimation());
        vfx->PlayTargetingVfx(data.ColorTypes, faded, EFFECT_TIME);
    }
    co_await power;
    if (!vfx) co_return;
    Animations().PlayAnimation(AnimalAnimBundle::Idle, true);
    co_await faded;
}

bool SpawnState::TrySetNextState() {
    if (animal.House().IsHatchingEggs()) return animal.TrySetRandomState({AnimalState::Idle});
    return animal.TrySetRandomState({AnimalState::Walk, AnimalState::WalkOnGround});
}

}
