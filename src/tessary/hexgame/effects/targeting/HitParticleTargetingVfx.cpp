#include "tessary/hexgame/effects/targeting/HitParticleTargetingVfx.h"

#include <algorithm>
#include <memory>

#include "engine/time/Random.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/hexgame/effects/HitParticle.h"

namespace Tessary::HexGame {

using engine::ivec3;

namespace {

const engine::Registered<HitParticleTargetingVfx> registered{"HitParticleTargetingVfx"};

}

void HitParticleTargetingVfx::Fields(engine::FieldVisitor& field) {
    TargetingVfxBase::Fields(field);
    field("hitParticlePrefab", hitParticlePrefab);
    field("hitParticleAppearTime", hitParticleAppearTime);
    field("hitParticleYOffseMinMax", hitParticleYOffseMinMax);
    field("hitParticleMoveDurationMinMax", hitParticleMoveDurationMinMax);
    field("hitParticleHideTime", hitParticleHideTime);
}

void HitParticleTargetingVfx::PlayEffect(TargetingMove move) {
    if (move.targetCells.empty()) return move.End();

    std::vector<Ref<HitParticle>> particles;
    const auto missing = std::make_shared<std::size_t>(move.targetCells.size());
    for (const ivec3 cell : move.targetCells) {
        const auto arrive = [move, cell, missing] {
            move.onCellTargeted(cell);
            if (--*missing == 0) move.onAllCellsTargeted();
        };
        particles.emplace_back(Launch(cell, move.duration, {this, arrive}));
    }
    Run(WaitForParticles(std::move(particles), move.onEffectEnded));
}

HitParticle& HitParticleTargetingVfx::Launch(ivec3 cell, float duration, Action onArrival) const {
    // Beside the set, so that it does not move with the effect.
    const SceneObject* set = Object().Parent();
    HitParticle& particle =
        engine::Instantiate(*hitParticlePrefab, set ? set->Parent() : nullptr, engine::Pose());

    const float yOffset = engine::Random::Float(hitParticleYOffseMinMax);
    const float time = duration > 0 ? duration : engine::Random::Float(hitParticleMoveDurationMinMax);
    const ivec3 centerCell = TryGetCenterCell().value_or(cell);
    particle.Init(std::move(onArrival),
                  {.start = SortingOrderHelper::GetOrder(centerCell, CellSortingOrderType::Vfx),
                   .end = SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Vfx),
                   .explosion = SortingOrderHelper::GetOrder(cell.y - 1, CellSortingOrderType::Tile)},
                  {.start = vec3(vec2(Object().Position()), 0),
                   .end = TilemapHelper::GetCellWorldPosition(cell),
                   .yOffset = yOffset},
                  {.appear = hitParticleAppearTime,
                   .move = std::max(time - hitParticleAppearTime, 0.0f),
                   .hide = hitParticleHideTime});
    return particle;
}

Routine HitParticleTargetingVfx::WaitForParticles(std::vector<Ref<HitParticle>> particles,
                                                  Action onEffectEnded) {
    co_await engine::Until([particles] {
        return std::ranges::none_of(particles, [](const auto& particle) { return bool(particle); });
    });
    onEffectEnded();
}

}
