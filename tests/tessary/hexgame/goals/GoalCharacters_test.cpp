#include <numeric>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/Authored.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "tessary/hexgame/board/special/BoardStage.h"
#include "tessary/hexgame/effects/HitParticle.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/level/HexGameController.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/hexgame/ui/HexGameUIController.h"

namespace Tessary::HexGame {

/// What a character plays when; the avatar picks some of it at random.
struct Acting {
    const char* name;
    std::string idle;
    std::string catching;
    std::string happy;
    std::string afterLoss;

    friend void PrintTo(const Acting& acting, std::ostream* out) { *out << acting.name; }
};

class GoalCharacters : public Tiles::BoardStage, public testing::WithParamInterface<Acting> {
protected:
    GoalCharacters()
        : character(
              engine::Instantiate(engine::Templates::Load(std::string("hexgame/goals/") + GetParam().name))
                  .Get<RequirementsCharacterBase>()) {
        character.Init();
    }

    Action Arrival() {
        return {&root, [this] { ++arrived; }};
    }
    std::string Plays() const { return character.SkeletonAnimation().Animations().Current(0)->Name(); }
    void ExpectPlays(const std::string& start) const { EXPECT_EQ(Plays().substr(0, start.size()), start); }
    /// On their way here.
    std::vector<HitParticle*> Flying() const { return board->Object().FindAllInChildren<HitParticle>(); }

    RequirementsCharacterBase& character;
    int arrived = 0;
};

TEST_P(GoalCharacters, CatchTilesInOneGoAndReactOnce) {
    ExpectPlays(GetParam().idle);
    for (int x = -1; x <= 1; ++x) character.SpawnHitParticle(LayBlue(x, 0), Arrival());
    EXPECT_TRUE(character.IsCollectingHitParticles());
    RunFor(0.5);
    ExpectPlays(GetParam().catching);
    EXPECT_EQ(arrived, 0);
    RunFor(0.6);
    EXPECT_EQ(arrived, 3);
    EXPECT_NE(Plays(), GetParam().catching);
    RunFor(6);
    EXPECT_FALSE(character.IsCollectingHitParticles());
    ExpectPlays(GetParam().idle);
    EXPECT_EQ(arrived, 3);
    EXPECT_TRUE(Flying().empty());
}

TEST_P(GoalCharacters, MissNothingThatIsLostOnItsWay) {
    for (int x = -1; x <= 1; ++x) character.SpawnHitParticle(LayBlue(x, 0), Arrival());
    RunFor(0.2);
    const auto flying = Flying();
    ASSERT_EQ(flying.size(), 3u);
    flying[0]->Object().Destroy();
    flying[1]->Object().SetActive(false);
    RunFor(0.1);
    EXPECT_EQ(arrived, 2);
    RunFor(6);
    EXPECT_EQ(arrived, 3);
    EXPECT_FALSE(character.IsCollectingHitParticles());
    ExpectPlays(GetParam().idle);
}

TEST_P(GoalCharacters, StayHappyWhenTheLastThingsLandAfterTheWin) {
    character.SpawnHitParticle(LayBlue(0, 0), Arrival());
    character.ReactToGameOver(true);
    RunFor(7);
    EXPECT_EQ(arrived, 1);
    ExpectPlays(GetParam().happy);

    character.Init();
    RunFor(0.1);
    ExpectPlays(GetParam().idle);
}

TEST_P(GoalCharacters, ForgetWhatTheLastLevelLeftInTheAir) {
    character.SpawnHitParticle(LayBlue(0, 0), Arrival());
    character.ReactToGameOver(false);
    RunFor(0.1);
    ExpectPlays(GetParam().afterLoss);
    character.Init();
    EXPECT_FALSE(character.IsCollectingHitParticles());
    ExpectPlays(GetParam().idle);
    RunFor(2);
    EXPECT_EQ(arrived, 0);
    EXPECT_TRUE(Flying().empty());
}

TEST_P(GoalCharacters, TakeLongerForWhatComesFromFarAway) {
    const auto flightTime = [this](float distance) {
        auto& particle =
            engine::Instantiate(*engine::Templates::Load("hexgame/goals/flying-tile").Find<HitParticle>(),
                                &root, {.position = character.HitPos() - vec3(0, distance, 0)});
        const int before = arrived;
        const double start = engine::Time::Now();
        character.AddHitParticle(particle, Arrival());
        while (arrived == before) RunFrames(1);
        return engine::Time::Now() - start;
    };
    EXPECT_LT(flightTime(1), flightTime(10) - 0.2);
}

TEST_P(GoalCharacters, GrowAsDarkAsATutorialWants) {
    std::string error;
    ASSERT_TRUE(engine::Window::Open({.size = {100, 100}, .isOffscreen = true}, error)) << error;
    root.SetPosition({0, 0, -10});
    character.SkeletonAnimation().timeScale = 0;
    const auto brightness = [] {
        RunFrames(1);
        const auto pixels = engine::GraphicsDevice::ReadFrame().rgba;
        return std::accumulate(pixels.begin(), pixels.end(), 0.0) / static_cast<double>(pixels.size());
    };
    SceneObject& stage = engine::Authored(R"({
        "name": "Tutorial",
        "TutorialController": { "overlayColor": "#3a2350c0", "overlayMaterial": "overlay", "highlightOverlayMaterial": "highlight",
                                "backgroundOverlay": "#Tutorial/Dark" },
        "children": [{ "name": "Dark", "active": false, "SpriteRenderer": {} }] })");
    auto& tutorial = stage.Get<TutorialController>();
    SceneObject& asleep = SceneObject::Create("Level");
    asleep.SetActive(false);
    tutorial.SetReferences(asleep.Add<HexGameController>(), asleep.Add<HexGameUIController>(),
                           root.Get<engine::Camera>(), *board);
    const double plain = brightness();
    tutorial.ShowLevelEndOverlay(0);
    RunFrames(1);
    character.SetAsTutorialObject(tutorial);
    character.SetCustomTutorialOverlayAlpha(1);
    EXPECT_EQ(character.GetTutorialOverlayAlpha(), 1);
    const double dark = brightness();
    character.SetCustomTutorialOverlayAlpha(0.5f);
    const double dim = brightness();
    EXPECT_LT(dark, dim - 0.2);
    EXPECT_LT(dim, plain - 0.2);
    character.SetCustomTutorialOverlayAlpha(0);
    EXPECT_NEAR(brightness(), plain, 0.1);
    character.SetCustomTutorialOverlayAlpha(1);
    character.RemoveAsTutorialObject();
    EXPECT_NEAR(brightness(), plain, 0.1);
}

INSTANTIATE_TEST_SUITE_P(All, GoalCharacters,
                         testing::Values(Acting{"avatar", "Idle_", "Reaction_Catch_", "Reaction_Happy_",
                                                "Reaction_Sad_01"},
                                         Acting{"bin", "Idle", "MouthOpen", "Happy", "MouthOpen"},
                                         Acting{"pet", "Idle", "WaitForHit", "Happy", "WaitForHit"}),
                         [](const auto& info) { return std::string(info.param.name); });

}
