/*
 * Watches the easel's spots, which are either free or painted, while an animal visits, leaves or
 * finds them all full. Visit runs a whole use to its end; other tests fill spots with Paint and no
 * animal, to decide what the next visitor meets.
 */
#include <algorithm>

#include "engine/animation/SkeletonRenderer.h"
#include "tessary/dollhouse/items/easel/DollhouseEasel.h"
#include "tessary/dollhouse/items/easel/DollhousePaintBucket.h"
#include "tessary/dollhouse/items/ItemStage.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

namespace Tessary::Dollhouse {

class Easel : public ItemStage {
protected:
    auto MarkCount() const {
        const auto spots = easel.Object().FindAllInChildren<EaselPaintSpot>();
        return std::ranges::count_if(spots, [](const auto* spot) { return !spot->IsAvailable(); });
    }
    void Visit() {
        Use(easel);
        RunUntil([&] { return !IsUsing(easel); }, 40);
    }

    DollhouseEasel& easel = TheOnly<DollhouseEasel>();
};

TEST_F(Easel, KeepsItsMarksUntilSomebodyFindsItFull) {
    Visit();
    const auto marks = MarkCount();
    EXPECT_GE(marks, 1);
    RunFor(5);
    EXPECT_EQ(MarkCount(), marks);
    for (auto* spot : easel.Object().FindAllInChildren<EaselPaintSpot>()) spot->Paint(nullptr, {});
    Use(easel);
    RunFrames(2);
    // A visitor who finds no free spot starts on a clean canvas: two frames after its arrival all
    // marks are gone.
    EXPECT_EQ(MarkCount(), 0);
}

TEST_F(Easel, IsPaintedWhereAPawTouchesIt) {
    constexpr float REACH = 0.3f;
    for (auto* spot : easel.Object().FindAllInChildren<EaselPaintSpot>()) {
        // All others are full.
        for (auto* other : easel.Object().FindAllInChildren<EaselPaintSpot>()) other->Paint(nullptr, {});
        spot->Wipe();
        Use(easel);
        // With one free spot the animal can paint only there, and the paw is read in the very
        // frame in which the mark appears.
        RunUntil([&] { return !spot->IsAvailable(); });
        auto& body = animal->SkeletonAnimation();
        const vec3 paw = body.BonePosition(body.FindBone("hand-right"));
        EXPECT_LT(glm::distance(vec2(paw), vec2(spot->Object().Position())), REACH) << spot->Object().name;
        TakeAway();
    }
}

TEST_F(Easel, HasAnotherColorAfterEachTapOnItsBucket) {
    const auto& bucket = TheOnly<DollhousePaintBucket>();
    for (int tap = 0; tap < 20; ++tap) {
        const engine::Color before = bucket.GetColor();
        bucket.Object().Get<Shared::UI::ButtonBase>().Click();
        RunFor(0.2f);
        // Only neighbours in the row of colours have to differ; one may come back later.
        EXPECT_NE(bucket.GetColor(), before);
    }
}

}
