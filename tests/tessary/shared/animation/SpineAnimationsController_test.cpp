#include "tessary/shared/animation/SpineAnimationsController.h"

#include <gmock/gmock.h>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "tessary/shared/animation/AnimationBundle.h"

namespace Tessary::Shared {
namespace {

class SpineTest : public engine::Stage {
protected:
    SpineTest() { skeleton.rig = Asset<engine::SkeletonData>::Load("animals/pompkins"); }

    engine::SkeletonRenderer& skeleton = root.Add<engine::SkeletonRenderer>();
    SpineAnimationsController controller{skeleton};
};

TEST_F(SpineTest, ATrackKeepsItsSpeedForWhatItPlaysNextButNotItsPause) {
    SpineTrack& track = controller.GetTrackByIndex(0);
    track.SetTimeScale(0.5f);
    EXPECT_EQ(controller.PlayAnimation("Idle_01", 0, true)->timeScale, 0.5f);
    track.Pause();
    EXPECT_EQ(track.Entry()->timeScale, 0);
    EXPECT_EQ(controller.PlayAnimation("JumpStartEnd", 0, false)->timeScale, 0.5f);
    EXPECT_EQ(controller.AddToPlaySequence("Idle_02", 0, true, 0)->timeScale, 1);
}

TEST_F(SpineTest, AnEndTimeCutsAnAnimationShort) {
    const auto cut = controller.PlayAnimation("Idle_01", 0, false, 1.5f);
    RunFor(cut->Duration() + 1);
    EXPECT_EQ(cut->AnimationTime(), 1.5f);
    const auto whole = controller.PlayAnimation("Idle_01", 0, false, 0);
    RunFor(whole->Duration() + 1);
    EXPECT_EQ(whole->AnimationTime(), whole->Duration());
}

TEST_F(SpineTest, AnUnknownAnimationLeavesTheTrackAlone) {
    const auto idle = controller.PlayAnimation("Idle_01", 0, true);
    EXPECT_FALSE(controller.PlayAnimation("Fly", 0, true));
    EXPECT_EQ(skeleton.Animations().Current(0), idle);
    EXPECT_EQ(controller.GetTrackByIndex(0).Entry(), idle);
}

TEST_F(SpineTest, AClearedTrackLeavesItsPoseAndAResetOneDoesNot) {
    skeleton.Animations().mixTime = 0;
    const int face = skeleton.FindBone("face");
    const auto place = [&] { return skeleton.BonePosition(face).x; };
    controller.PlayAnimation("Right", 1, true);
    RunFrames(1);
    EXPECT_GT(place(), 0.1f);
    controller.ClearTrack(controller.GetTrackByIndex(1));
    RunFrames(1);
    EXPECT_GT(place(), 0.1f);
    controller.PlayAnimation("Right", 1, true);
    controller.ResetTrack(controller.GetTrackByIndex(1));
    EXPECT_NEAR(place(), 0, 0.02f);
}

enum class Fruit { Pear, Plum };
using Bowl = AnimationBundleBase<Fruit, Fruit>;

TEST_F(SpineTest, ABundleIsPickedByWeightAndItsFirstOneHasAChanceWithoutAny) {
    const auto share = [](const Bowl& bowl) {
        int pears = 0;
        for (int i = 0; i < 11000; ++i) pears += bowl.GetWeightedAnimation() == Fruit::Pear;
        return pears / 11000.0;
    };
    EXPECT_NEAR(share({Fruit::Pear, {{Fruit::Pear, 0}, {Fruit::Plum, 10}}}), 1 / 11.0, 0.02);
    EXPECT_NEAR(share({Fruit::Pear, {{Fruit::Pear, 3}, {Fruit::Plum, 1}}}), 4 / 5.0, 0.02);
}

TEST_F(SpineTest, ABundleThatYieldsNothingSaysWhy) {
    engine::Log::KeepLines();
    EXPECT_FALSE(Bowl(Fruit::Pear, {{Fruit::Pear, 0}}).GetWeightedAnimation());
    EXPECT_THAT(engine::Log::TakeLines(), testing::ElementsAre(testing::HasSubstr("Missing References")));
    EXPECT_FALSE(Bowl(Fruit::Pear, {}, 5).GetWeightedAnimation());
    EXPECT_THAT(engine::Log::TakeLines(), testing::ElementsAre(testing::HasSubstr("Animation not found"),
                                                               testing::HasSubstr("Target weight: "),
                                                               testing::HasSubstr("Total weight: 5")));
}

}
}
