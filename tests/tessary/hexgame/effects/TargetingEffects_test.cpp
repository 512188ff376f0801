#include <algorithm>

#include "tessary/hexgame/effects/EffectStage.h"

namespace Tessary::HexGame {

class TargetingEffects : public EffectStage {
protected:
    TargetingEffects() {
        Quillory::SavedData::Init(false);
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
    }
    /// The travelling part of a set of the game.
    TargetingVfxBase& Booster(const std::string& name) {
        SceneObject& set = engine::Instantiate(engine::Templates::Load("hexgame/effects/" + name));
        return *set.FindInChildren<TargetingVfxBase>(true);
    }

    const std::vector<ivec3> row{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}};
};

TEST_F(TargetingEffects, LinearOnesTakeTheFirstDelayOnceAndThenTheSecond) {
    auto& effect = Authored<TargetingVfxBase>(
        R"({ "TargetingVfxWithDelay": { "targetingOrder": "Linear", "delayMinMax": [0.3, 0.1] } })");
    Play(effect, row);
    RunFor(1);
    EXPECT_EQ(cells, row);
    ExpectTimes({0.3, 0.4, 0.5});
    EXPECT_EQ(allCount, 1);
    EXPECT_FALSE(effect.IsVisible());
}

TEST_F(TargetingEffects, SimultaneousOnesReportAllAfterTheLastWhateverTheOrder) {
    auto& effect =
        Authored<TargetingVfxBase>(R"({ "TargetingVfxWithDelay": { "delayMinMax": [0.2, 0.8] } })");
    Play(effect, row);
    RunFor(1);
    ASSERT_EQ(times.size(), 3u);
    EXPECT_TRUE(std::ranges::is_permutation(cells, row));
    EXPECT_GE(times.front(), 0.2 - 1e-4);
    EXPECT_LE(times.back(), 0.8 + FRAME);
    EXPECT_EQ(allTime, times.back());
}

TEST_F(TargetingEffects, HitParticlesLandWhenTheMoverIsDone) {
    auto& effect = Authored<TargetingVfxBase>(
        R"({ "HitParticleTargetingVfx": { "hitParticlePrefab": "hexgame/effects/rocket", "hitParticleAppearTime": 0.2, "hitParticleMoveDurationMinMax": [0.5, 0.5] } })");
    const struct {
        float duration;
        double hit;
    } rows[] = {{1.2f, 1.2}, {0.1f, 0.2}, {0, 0.5}};
    for (const auto& [duration, hit] : rows) {
        Play(effect, row, duration);
        RunFor(3);
        ExpectTimes({hit, hit, hit});
        EXPECT_EQ(allCount, 1);
        EXPECT_FALSE(effect.IsVisible());
    }
}

TEST_F(TargetingEffects, FishHopToBothSidesOfTheFirstCell) {
    auto& fish = Booster("fish");
    constexpr double HOP = 0.55, HIT = 0.44;
    Play(fish, {{0, 0, 0}, {3, 0, 0}, {-1, 0, 0}, {1, 0, 0}, {-2, 0, 0}, {2, 0, 0}});
    RunFor(3 * HOP - 0.05);
    EXPECT_EQ(allCount, 0);
    RunFor(0.2);
    EXPECT_EQ(allCount, 1);
    ExpectTimes({0, HIT, HIT, HOP + HIT, HOP + HIT, 2 * HOP + HIT});
    EXPECT_EQ(cells.front(), ivec3(0, 0, 0));
    EXPECT_EQ(cells.back(), ivec3(3, 0, 0));
}

TEST_F(TargetingEffects, ASecondHamsterHitsAtOnce) {
    auto& first = Booster("hamster");
    auto& second = Booster("hamster");
    first.PlayVfx({});
    RunFor(0.5);
    Play(second, row);
    EXPECT_EQ(cells, row);
    EXPECT_EQ(allCount, 1);
    EXPECT_FALSE(second.IsVisible());
    EXPECT_TRUE(first.IsVisible());
}

TEST_F(TargetingEffects, AHamsterThatIsLeftBehindMakesRoomForTheNext) {
    auto& first = Booster("hamster");
    first.PlayVfx({});
    RunFor(0.5);
    first.Object().Destroy();
    RunFrames(1);

    Play(Booster("hamster"), row);
    EXPECT_TRUE(cells.empty()) << "it comes to be seen";
    RunFor(5);
    EXPECT_EQ(cells, row);
    ExpectTimes({1.5, 1.5, 1.5});
}

TEST_F(TargetingEffects, TheWandStrikesAllCellsAtOnce) {
    Play(Booster("magic-wand"), row);
    RunFor(2);
    EXPECT_EQ(cells, row);
    ExpectTimes({1, 1, 1});
    EXPECT_EQ(allCount, 1);
}

TEST_F(TargetingEffects, WithoutCellsMostAreDoneAtOnce) {
    for (const char* effect :
         {R"({ "TargetingVfxWithDelay": { "targetingOrder": "Linear", "delayMinMax": [1, 1] } })",
          R"({ "TargetingVfxWithDelay": { "delayMinMax": [1, 1] } })",
          R"({ "HitParticleTargetingVfx": {} })"}) {
        auto& made = Authored<TargetingVfxBase>(effect);
        Play(made, {});
        EXPECT_EQ(allCount, 1) << effect;
        EXPECT_FALSE(made.IsVisible()) << effect;
    }
}

TEST_F(TargetingEffects, AMainEffectHitsAsItBeginsOrAsItEnds) {
    for (const bool instantly : {true, false}) {
        auto& effect = Authored<TargetingVfxBase>(
            R"({ "TargetingVfxWithMainVfx": { "delay": 0.2, "vfx": "#Main", "targetCellsInstantly": )" +
            std::string(instantly ? "true" : "false") +
            R"( }, "children": [{ "name": "Main", "SpriteRenderer": {}, "SpriteDestroyVfx": { "spriteRenderer": "#Main", "spriteShowTime": 0.25, "sprites": ["hexgame/sparkle", "hexgame/sparkle"] } }] })");
        Play(effect, row);
        RunFor(1);
        const double hit = instantly ? 0.2 : 0.7;
        ExpectTimes({hit, hit, hit});
        EXPECT_NEAR(allTime, 0.7, 2 * FRAME);
    }
}

}
