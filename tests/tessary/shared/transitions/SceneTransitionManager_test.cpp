#include "tessary/shared/transitions/SceneTransitionManager.h"

#include <thread>

#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/shared/progress/SessionData.h"

using engine::Time;
using Quillory::TouchControls;

namespace Tessary::Shared {

class SceneTransitions : public engine::Stage {
protected:
    SceneTransitions() {
        Quillory::SavedData::Init(false);
        SceneObject& touches = SceneObject::Create("Touches");
        touches.SetPersistent();
        touches.Add<TouchControls>();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
    }

    /// Seconds until then. The scene loads in real time, so frames take some.
    template <class Condition>
    static double RunUntil(Condition condition) {
        const double start = Time::Now();
        while (!condition() && Time::Now() < start + 60) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return Time::Now() - start;
    }

    SceneTransitionManager& Manager() { return *SceneTransitionManager::Instance; }
};

constexpr double TwoFrames = 2 / 60.0 + 1e-4;

TEST_F(SceneTransitions, CoverLoadAndUncoverInTheirTimes) {
    const double start = Time::Now();
    double covered = 0;
    double loaded = 0;
    int covers = 0;
    SceneTransitionManager::SceneTransitionOutEvent.Add(engine::Forever, [&] {
        ++covers;
        covered = Time::Now() - start;
    });
    engine::Scenes::SceneChanged.Add(engine::Forever, [&] { loaded = Time::Now() - start; });
    SessionData::SetEntry(SessionDataKeys::INTERSTITIAL_AD_LOCATION, "Level failed popup");

    Manager().LoadScene(Scene::AvatarSelection, false);
    EXPECT_FALSE(TouchControls::Instance->TouchesEnabled);
    const double took = RunUntil([&] { return !Manager().IsTransitioning(); });

    EXPECT_EQ(covers, 1);
    EXPECT_NEAR(covered, 0.5, TwoFrames);
    EXPECT_NEAR(took, std::max(1.0, loaded) + 0.75, TwoFrames);
    EXPECT_EQ(engine::Scenes::ActiveName(), "AvatarSelection");
    EXPECT_TRUE(TouchControls::Instance->TouchesEnabled);
    EXPECT_FALSE(SessionData::HasEntry(SessionDataKeys::INTERSTITIAL_AD_LOCATION));
}

TEST_F(SceneTransitions, ARequestDuringAChangeLeavesTheNewSceneItsTouches) {
    Manager().LoadScene(Scene::AvatarSelection, false);
    RunUntil([] { return engine::Scenes::ActiveName() == "AvatarSelection"; });
    RunFrames(2);
    ASSERT_TRUE(Manager().IsTransitioning());
    Manager().LoadScene(Scene::TitleScreen, false);
    EXPECT_TRUE(TouchControls::Instance->TouchesEnabled);
    EXPECT_EQ(Manager().CurrentScene(), Scene::AvatarSelection);
    RunUntil([&] { return !Manager().IsTransitioning(); });
    RunFor(1);
    EXPECT_EQ(engine::Scenes::ActiveName(), "AvatarSelection");
}

TEST_F(SceneTransitions, CoverTheSceneUntilItsPicturesAreThere) {
    std::string error;
    ASSERT_TRUE(engine::Window::Open({.size = {100, 100}, .isOffscreen = true}, error)) << error;
    Manager().ActivateQuickTransition({});
    Manager().ResumeTransition({});
    for (int frame = 0; frame < 180; ++frame) {
        // One is always on its way.
        engine::GraphicsDevice::Has(engine::Texture::FromPixels("late", {1, 1}, {255, 255, 255, 255}));
        RunFrames(1);
    }
    EXPECT_TRUE(Manager().IsTransitioning());
    RunUntil([&] { return !Manager().IsTransitioning(); });
    EXPECT_FALSE(Manager().IsTransitioning());
}

}
