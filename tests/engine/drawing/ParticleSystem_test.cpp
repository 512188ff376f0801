#include "engine/drawing/ParticleSystem.h"

#include "engine/Stage.h"

namespace engine {
namespace {

class ParticleSystemTest : public Stage {
protected:
    /// Emits for 0.5 s; its particles live for 0.25 s.
    static ParticleSystem& Add(SceneObject& parent) {
        auto& system = SceneObject::Create("Particles", &parent).Add<ParticleSystem>();
        system.settings.duration = 0.5f;
        system.settings.perSecond = 100;
        system.settings.lifetime = {0.25f, 0.25f};
        system.StopAndClear();
        return system;
    }
};

TEST_F(ParticleSystemTest, PlaysFromTheCallUntilItsLastParticleHasGone) {
    ParticleSystem& system = Add(root);
    EXPECT_FALSE(system.IsPlaying());
    system.Play();
    EXPECT_TRUE(system.IsPlaying());
    EXPECT_EQ(system.LiveCount(), 0);
    RunFor(0.5);
    EXPECT_GT(system.LiveCount(), 10);
    EXPECT_TRUE(system.IsPlaying());
    RunFor(0.3);
    EXPECT_EQ(system.LiveCount(), 0);
    EXPECT_FALSE(system.IsPlaying());
}

TEST_F(ParticleSystemTest, CountsThoseBelow) {
    ParticleSystem& system = Add(root);
    ParticleSystem& below = Add(system.Object());
    below.settings.delay = 1;
    system.Play();
    RunFor(0.9);
    EXPECT_EQ(system.LiveCount() + below.LiveCount(), 0);
    EXPECT_TRUE(system.IsPlaying());
    RunFor(0.3);
    EXPECT_GT(below.LiveCount(), 0);
    system.StopEmitting();
    EXPECT_TRUE(system.IsPlaying());
    RunFor(0.3);
    EXPECT_FALSE(system.IsPlaying());
}

TEST_F(ParticleSystemTest, AnInactiveOneNeverPlays) {
    ParticleSystem& system = Add(root);
    system.Play();
    RunFor(0.1);
    system.Object().SetActive(false);
    EXPECT_FALSE(system.IsPlaying());
    system.Play();
    EXPECT_FALSE(system.IsPlaying());
}

TEST_F(ParticleSystemTest, EmitsEachBurstOnceARound) {
    ParticleSystem& system = Add(root);
    system.settings.perSecond = 0;
    system.settings.bursts = {{0, 3, 3}, {0.5f, 2, 2}};
    system.settings.lifetime = {100, 100};
    system.Play();
    RunFor(2);
    EXPECT_EQ(system.LiveCount(), 5);

    system.StopAndClear();
    system.settings.isLooping = true;
    system.settings.bursts = {{0, 1, 1}};
    system.Play();
    RunFor(1.75);
    EXPECT_EQ(system.LiveCount(), 4);
}

TEST_F(ParticleSystemTest, DestroysItsObjectWhenFinished) {
    ParticleSystem& system = Add(root);
    system.settings.destroysWhenFinished = true;
    const Ref<SceneObject> object = system.Object();
    RunFor(0.1);
    EXPECT_TRUE(object) << "it has not played yet";
    system.Play();
    RunFor(1);
    EXPECT_FALSE(object);
}

TEST_F(ParticleSystemTest, ParticlesInTheWorldStayBehind) {
    for (const bool isInWorld : {false, true}) {
        ParticleSystem& system = Add(root);
        system.settings.isInWorld = isInWorld;
        system.settings.speed = {0, 0};
        system.Play();
        RunFrames(2);
        system.Object().SetPosition({5, 0, 0});
        ASSERT_TRUE(system.FirstParticlePosition());
        EXPECT_NEAR(system.FirstParticlePosition()->x, isInWorld ? 0 : 5, 1e-4);
    }
}

}
}
