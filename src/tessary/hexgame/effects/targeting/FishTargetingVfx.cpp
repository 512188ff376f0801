#include "tessary/hexgame/effects/targeting/FishTargetingVfx.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/objects/routines/Tween.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/shared/maths/MathHelper.h"

namespace Tessary::HexGame {

using engine::Ease;
using engine::ivec3;
using engine::Tween;

namespace {
const engine::Registered<FishTargetingVfx> registered{"FishTargetingVfx"};
}

void FishTargetingVfx::Fields(engine::FieldVisitor& field) {
    TargetingVfxBase::Fields(field);
    field("leftFish", left.fish);
    field("rightFish", right.fish);
    field("leftFishAnimator", left.animator);
    field("rightFishAnimator", right.animator);
    field("leftFishSortingGroup", left.sortingGroup);
    field("rightFishSortingGroup", right.sortingGroup);
    field("fishJumpAnim", fishJumpAnim);
    field("fishJumpHeight", fishJumpHeight);
    field("fishJumpCallbackTime", fishJumpCallbackTime);
    field("jumpSfxList", jumpSfxList);
}

void FishTargetingVfx::PlayEffect(TargetingMove move) {
    if (move.targetCells.empty()) return move.End();

    const ivec3 center = move.targetCells.front();
    std::vector<ivec3> leftCells, rightCells;
    for (const ivec3 cell : move.targetCells) {
        if (cell.x < center.x) leftCells.push_back(cell);
        if (cell.x > center.x) rightCells.push_back(cell);
    }
    std::ranges::stable_sort(leftCells, std::greater(), &ivec3::x);
    std::ranges::stable_sort(rightCells, std::less(), &ivec3::x);

    activeFishCount = !leftCells.empty() + !rightCells.empty();
    Send(left, std::move(leftCells), move);
    Send(right, std::move(rightCells), move);

    move.onCellTargeted(center);
    PlayJumpSfx(0);
    if (activeFishCount == 0) move.End();
}

void FishTargetingVfx::Send(Fish& fish, std::vector<ivec3> cells, const TargetingMove& move) {
    fish.sfxIndex = 1;
    fish.fish->SetActive(!cells.empty());
    if (cells.empty()) return;
    fish.sortingGroup->order =
        SortingOrderHelper::GetOrder(move.targetCells.front(), CellSortingOrderType::Tile);
    Run(Hop(&fish, std::move(cells), move));
}

Routine FishTargetingVfx::Hop(Fish* fish, std::vector<ivec3> cells, TargetingMove move) {
    fish->animator->Play(fishJumpAnim);
    const float time = fish->animator->Length(fishJumpAnim);
    vec3 start = TilemapHelper::GetCellWorldPosition(move.targetCells.front());
    double hopStart = engine::Time::Now();
    for (const ivec3 cell : cells) {
        const vec3 end = TilemapHelper::GetCellWorldPosition(cell);
        MoveFish(*fish->fish, start, end, time);
        if (cell == cells.front()) {
            fish->fish->SetLocalScale(0);
            Tween::Scale(*fish->fish, vec3(1), time / 2, {.easing = Ease::OutCirc});
        }
        if (cell == cells.back())
            Tween::Scale(*fish->fish, vec3(0), time / 2, {.delay = time / 2, .easing = Ease::InCirc});

        co_await Seconds(hopStart + fishJumpCallbackTime - engine::Time::Now());
        move.onCellTargeted(cell);
        PlayJumpSfx(fish->sfxIndex++);
        hopStart += time;
        co_await Seconds(hopStart - engine::Time::Now());
        start = end;
    }
    if (--activeFishCount == 0) move.End();
}

void FishTargetingVfx::MoveFish(SceneObject& fish, vec3 start, vec3 end, float time) const {
    const auto move = [this, &fish, start, end](float share) {
        fish.SetPosition(Shared::MathHelper::Parabola(start, end, fishJumpHeight, share));
    };
    fish.SetPosition(start);
    Tween::Value<float>(&fish, 0, 1, time, {this, move});
}

void FishTargetingVfx::PlayJumpSfx(int index) const {
    if (jumpSfxList.empty()) return;
    PlaySfx(jumpSfxList[static_cast<std::size_t>(index) % jumpSfxList.size()]);
}

}
