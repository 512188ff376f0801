#include <gmock/gmock.h>

#include "engine/animation/AnimationCheck.h"
#include "engine/animation/BoneFollower.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/Stage.h"

using namespace engine;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class Animals : public Stage {
protected:
    SkeletonRenderer& Animal(const std::string& species) {
        SceneObject& object = SceneObject::Create(species, &root);
        auto& skeleton = object.Add<SkeletonRenderer>();
        skeleton.rig = Asset<SkeletonData>::Load("animals/" + species);
        return skeleton;
    }
    static std::size_t Pictures(SkeletonRenderer& skeleton) {
        DrawList list;
        skeleton.Draw(list, {});
        return list.Vertices().size() / 4;
    }
};

TEST_F(Animals, AllRigsAndClipsAreWithoutFault) {
    EXPECT_THAT(CheckAnimationAssets(), IsEmpty());
}

TEST_F(Animals, WhatIsGivenOrSwitchedOnAfterTheSkeletonsStepShowsInTheSameFrame) {
    auto& animal = Animal("hopsels");
    auto& late = Animal("hopsels");
    late.Animations().Play("JumpMiddle");
    late.Object().SetActive(false);
    RunFrames(1);
    const std::size_t standing = Pictures(animal);
    animal.Run([&]() -> Routine {
        co_await NextFrame;
        animal.Animations().Play("JumpMiddle");
        late.Object().SetActive(true);
    });
    RunFrames(1);
    // In the air there is no shadow.
    EXPECT_EQ(Pictures(late), standing - 1);
    animal.Animations().mixTime = 0;
    animal.Animations().Play("Idle_01");
    RunFrames(1);
    EXPECT_EQ(Pictures(animal), standing);
}

TEST_F(Animals, StandsStillWhileInactiveAndGoesOnWhereItWas) {
    auto& animal = Animal("pompkins");
    const auto walk = animal.Animations().Play("WalkLeft", 0, true);
    RunFor(0.25);
    const float time = walk->AnimationTime();
    animal.Object().SetActive(false);
    RunFor(1);
    EXPECT_EQ(walk->AnimationTime(), time);
    animal.Object().SetActive(true);
    RunFrames(1);
    EXPECT_EQ(animal.Animations().Current(0), walk);
    EXPECT_GT(walk->AnimationTime(), time);
}

TEST_F(Animals, MayDestroyItselfOrBeginAnewInItsOwnCallbacks) {
    auto& gone = Animal("berrinos");
    gone.Animations().Play("JumpStartEnd")->OnComplete.Add(Forever, [&] { gone.Object().DestroyNow(); });
    int late = 0;
    gone.Animations().OnComplete.Add(Forever, [&](TrackEntry&) { ++late; });
    auto& renewed = Animal("tinklets");
    renewed.Animations().Play("JumpStartEnd")->OnComplete.Add(Forever, [&] {
        renewed.rig = Asset<SkeletonData>::Load("animals/hopsels");
        renewed.initialSkin = "blue-pink/bo";
        renewed.Initialize(true);
        renewed.Animations().Play("Idle_01", 0, true);
    });
    RunFor(0.5);
    EXPECT_EQ(late, 0);
    EXPECT_EQ(renewed.Bones().CurrentSkin()->name, "blue-pink/bo");
    EXPECT_EQ(renewed.Animations().Current(0)->Name(), "Idle_01");
}

TEST_F(Animals, ASkinBuiltFromOthersShowsAnotherPictureInThePlaceOfAnAttachment) {
    auto& animal = Animal("pompkins");
    const std::size_t before = (RunFrames(1), Pictures(animal));
    auto eating = std::make_shared<Skin>("eating_Mod");
    eating->Add(*animal.rig->FindSkin("orange"));
    eating->Add(*animal.rig->FindSkin("eating"));
    const Skin::Entry* food = eating->Find("food");
    ASSERT_NE(food, nullptr);
    eating->Set(food->slot, food->name, food->attachment.Showing(Asset<Sprite>::Load("ui/icons/star")));
    animal.SetSkin(eating);
    EXPECT_EQ((animal.Apply(), Pictures(animal)), before + 1);
    animal.SetSkin("orange");
    EXPECT_EQ((animal.Apply(), Pictures(animal)), before);
}

TEST_F(Animals, FollowersGoWithABoneOrLeadIt) {
    auto& animal = Animal("hopsels");
    animal.Object().SetPosition({3, 0, 0});
    SceneObject& hat = SceneObject::Create("Hat", &root);
    auto& follower = hat.Add<BoneFollower>();
    follower.Follow(&animal, "head-top");
    EXPECT_NEAR(hat.Position().x, 3, 1e-4);
    EXPECT_NEAR(hat.Position().y, 1.9, 1e-4);
    animal.Object().SetPosition({5, 1, 0});
    RunFrames(1);
    EXPECT_NEAR(hat.Position().x, 5, 0.2);

    follower.mode = BoneFollowerMode::Override;
    hat.SetPosition({4, 4, 0});
    RunFrames(1);
    const int bone = animal.FindBone("head-top");
    EXPECT_NEAR(glm::distance(animal.BonePosition(bone), vec3(4, 4, 0)), 0, 1e-4);
    follower.mode = BoneFollowerMode::Follow;
    RunFrames(1);
    EXPECT_NEAR(hat.Position().x, 5, 0.2);

    follower.StopFollowing();
    const vec3 last = hat.Position();
    animal.Object().SetPosition({0, 0, 0});
    RunFrames(1);
    EXPECT_EQ(hat.Position(), last);
}

}
