#include "tessary/hexgame/effects/targeting/TargetingVfxWithDelay.h"

#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<TargetingVfxWithDelay> registered{"TargetingVfxWithDelay"};
}

void TargetingVfxWithDelay::Fields(engine::FieldVisitor& field) {
    TargetingVfxBase::Fields(field);
    field("targetingOrder", targetingOrder);
    field("delayMinMax", delayMinMax);
    field("sfx", sfx);
}

void TargetingVfxWithDelay::PlayEffect(TargetingMove move) {
    Run(targetingOrder == TargetingOrder::Linear ? PlayLinearTargeting(std::move(move))
                                                 : PlaySimultaneousTargeting(std::move(move)));
}

Routine TargetingVfxWithDelay::PlayLinearTargeting(TargetingMove move) {
    float delay = delayMinMax.x;
    for (const engine::ivec3 cell : move.targetCells) {
        co_await Seconds(std::exchange(delay, delayMinMax.y));
        move.onCellTargeted(cell);
    }
    End(move);
}

Routine TargetingVfxWithDelay::PlaySimultaneousTargeting(TargetingMove move) {
    std::vector<std::pair<double, engine::ivec3>> due;
    for (const engine::ivec3 cell : move.targetCells)
        due.emplace_back(engine::Time::Now() + engine::Random::Float(delayMinMax), cell);
    std::ranges::stable_sort(due, {}, &std::pair<double, engine::ivec3>::first);

    for (const auto& [time, cell] : due) {
        co_await Seconds(time - engine::Time::Now());
        move.onCellTargeted(cell);
    }
    End(move);
}

void TargetingVfxWithDelay::End(const TargetingMove& move) {
    PlaySfx(sfx);
    move.End();
}

}
