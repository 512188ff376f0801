/*
 * Touches the flying chest just as it has begun to shrink, below a scale of 0.95, and checks that
 * it still vanishes within half a second.
 */
#include "tessary/dollhouse/chest/ChestAd.h"

#include "tessary/dollhouse/HouseStage.h"
#include "tessary/shared/progress/DollhouseTutorialProgress.h"

namespace Tessary::Dollhouse {

class FlyingChest : public HouseStage {};

TEST_F(FlyingChest, LeavesThoughAFingerTouchesItAtTheLastMoment) {
    Shared::DollhouseTutorialProgress::SetNext(Shared::DollhouseTutorial::None);
    Enter(1);
    auto* chest = engine::Scenes::Find<ChestAd>();
    ASSERT_TRUE(chest);
    const SceneObject& flight = *chest->Object().Children().front();
    RunFor(1);
    RunUntil([&] { return flight.LocalScale().x < 0.95f; });
    chest->OnClickStart({});
    RunFor(0.5);
    EXPECT_EQ(flight.LocalScale().x, 0);
}

}
