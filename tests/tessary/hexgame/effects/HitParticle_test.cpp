#include "tessary/hexgame/effects/HitParticle.h"

#include "engine/animation/BoneFollower.h"
#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/effects/VfxAnimalFollower.h"
#include "tessary/hexgame/effects/EffectStage.h"
#include "tessary/hexgame/effects/FireworkHitParticle.h"

namespace Tessary::HexGame {

class HitParticles : public EffectStage {
protected:
    void Fly(HitParticle& particle, HitParticle::Times flight) {
        Begin();
        particle.Init(OnAll(), {}, {.end = {2, 0, 0}, .yOffset = 1}, flight);
    }
};

TEST_F(HitParticles, ArriveAndAreGoneSoonAfter) {
    const Ref particle = Authored<HitParticle>(R"({ "HitParticle": {} })");
    Fly(*particle, {.appear = 0.2f, .move = 1, .hide = 0.3f});
    RunFor(1.45);
    EXPECT_NEAR(allTime, 1.2, FRAME);
    EXPECT_TRUE(particle);
    RunFor(0.1);
    EXPECT_FALSE(particle);
}

TEST_F(HitParticles, LeaveWhenTheirTrailHasRunOut) {
    const Ref particle = Authored<HitParticle>(
        R"({ "TrailRenderer": { "time": 0.4 }, "HitParticle": { "trailRenderer": "#" } })");
    Fly(*particle, {.appear = 0.2f, .move = 1, .hide = 0.3f});
    RunFor(1.45);
    EXPECT_NEAR(particle->Object().Get<engine::TrailRenderer>().time, 0.2f, 1e-4);
    RunFor(0.2);
    EXPECT_TRUE(particle);
    RunFor(0.1);
    EXPECT_FALSE(particle);
}

TEST_F(HitParticles, NeverLeaveBeforeTheyArrive) {
    for (const double frame : {1 / 60.0, 0.0313, 0.0071}) {
        for (int i = 0; i < 20; ++i) {
            const Ref particle = Authored<HitParticle>(R"({ "HitParticle": {} })");
            Fly(*particle, {.move = 0.1f + 0.03f * static_cast<float>(i)});
            while (particle) engine::Frame::Run(frame);
            EXPECT_EQ(allCount, 1);
        }
    }
}

TEST_F(HitParticles, AFurtherFlightWaitsUntilMovementIsEnabled) {
    auto& particle = Authored<HitParticle>(R"({ "HitParticle": {} })");
    particle.EnableMovement(false);
    Begin();
    particle.Move({3, 0, 0}, 0, {.move = 0.5f, .hide = 0.5f}, {}, OnAll());
    RunFor(1);
    particle.Object().SetPosition({1, 0, 0});
    particle.EnableMovement(true);
    RunFrames(3);
    EXPECT_NEAR(particle.Object().Position().x, 1, 0.1);
    RunFor(0.5);
    EXPECT_EQ(allCount, 1);
    EXPECT_EQ(particle.Object().Position(), vec3(3, 0, 0));
}

TEST_F(HitParticles, ARocketPointsAlongItsWay) {
    auto& rocket = Authored<FireworkHitParticle>(
        R"({ "FireworkHitParticle": { "rocketPivot": "#Rocket", "rotationOffset": -90 }, "children": [{ "name": "Rocket" }] })");
    rocket.MoveParabola(vec3(0), vec3(2, 0, 0), 0, 0.5f);
    EXPECT_NEAR(rocket.Object().Child("Rocket")->LocalAngles().z, 270, 1e-3);
    rocket.MoveParabola(vec3(0), vec3(0, 2, 0), 0, 1);
    const float upwards = rocket.Object().Child("Rocket")->LocalAngles().z;
    rocket.MoveParabola(vec3(0), vec3(0, 2, 0), 0, 1);
    EXPECT_EQ(rocket.Object().Child("Rocket")->LocalAngles().z, upwards) << "also while the game stands";
}

TEST_F(HitParticles, AFollowerTakesTheFirstOffsetThatFits) {
    Quillory::SavedData::Init(false);
    engine::Instantiate(engine::Templates::Load("frame/game-root"));
    auto& follower = Authored<VfxAnimalHeadBoneFollower>(R"({
        "BoneFollower": {},
        "VfxAnimalHeadBoneFollower": {
            "boneFollower": "#", "vfxTarget": "#Glow",
            "boneOffsets": [{ "species": "Pompkins", "colorTypesCount": 2, "boneOffset": [1, 0, 0] }, { "anySpecies": true, "boneOffset": [2, 0, 0] }]
        },
        "children": [{ "name": "Glow" }]
    })");
    auto& animal =
        Authored<engine::SkeletonRenderer>(R"({ "SkeletonRenderer": { "rig": "animals/pompkins" } })");
    const TileColors one{TileColorType::Blue}, two{TileColorType::Blue, TileColorType::Red};
    const struct {
        AnimalSpeciesType species;
        TileColors colors;
        float offset;
    } rows[] = {{AnimalSpeciesType::Pompkins, two, 1},
                {AnimalSpeciesType::Pompkins, one, 2},
                {AnimalSpeciesType::Hopsels, two, 2}};
    for (const auto& [species, colors, offset] : rows) {
        follower.SetAnimalToFollow(species, colors, animal);
        EXPECT_EQ(follower.Object().Child("Glow")->LocalPosition().x, offset);
    }
    const auto isAtHead = [&] {
        return engine::AreSame(follower.Object().Position(), animal.BonePosition(animal.FindBone("head")));
    };
    EXPECT_TRUE(isAtHead());
    follower.CancelAnimalFollowing();
    animal.Object().SetPosition({5, 0, 0});
    RunFrames(1);
    EXPECT_FALSE(isAtHead());
}

}
