#include "tessary/start/intro/Loader.h"

#include <set>
#include <thread>

#include "engine/animation/AnimatedSkeleton.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/TextureUpload.h"
#include "engine/sound/AudioSource.h"
#include "engine/Stage.h"
#include "engine/ui/Image.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/start/intro/ProgressBar.h"

using engine::Scenes;

namespace Tessary::Start {

class Intro : public engine::Stage {
protected:
    static void PlayUntil(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 3600 && !condition(); ++frame) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(condition());
    }

    static void Start() {
        Quillory::SavedData::Init(false);
        SceneObject& touches = SceneObject::Create("Touches");
        touches.SetPersistent();
        touches.Add<Quillory::TouchControls>();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        Scenes::Load("Quillory_Intro");
        PlayUntil([] { return Scenes::ActiveName() == "Quillory_Intro"; });
    }
};

TEST_F(Intro, TheTitleScreenTakesOverWhenTheBarIsFullAndTheMascotInItsLoop) {
    Start();
    SceneObject& canvas = *Scenes::FindObject("Mascot")->Parent();
    SceneObject& bar = *canvas.Child("Loading");
    auto& mascot = canvas.Child("Mascot")->Get<engine::AnimatedSkeleton>();
    EXPECT_FALSE(bar.IsActive());
    std::string playing;
    std::set<float> seen;
    bool wasFull = false;
    bar.Child("ProgressBar")->Get<ProgressBar>().OnDoneEvent.Add(engine::Forever, [&] { wasFull = true; });
    PlayUntil([&] {
        if (Scenes::ActiveName() != "Quillory_Intro") return true;
        playing = mascot.Animations().Current(0)->Name();
        if (bar.IsActive()) seen.insert(bar.Child("ProgressBar")->Get<engine::Image>().FillAmount());
        return false;
    });
    EXPECT_EQ(Scenes::ActiveName(), "TitleScreen");
    EXPECT_EQ(playing, "introLoop");
    EXPECT_TRUE(wasFull);
    EXPECT_GT(seen.size(), 10u) << "a child sees the bar grow, however quick the load is";
    EXPECT_LT(*seen.begin(), 0.2f);
}

TEST_F(Intro, ThePicturesOfTheTitleScreenAreThereBeforeIt) {
    std::string error;
    ASSERT_TRUE(engine::Window::Open({.size = {1280, 720}, .isOffscreen = true}, error)) << error;
    Start();
    std::size_t before = 0;
    PlayUntil([&] {
        if (Scenes::ActiveName() == "TitleScreen") return true;
        before = engine::GraphicsDevice::Textures().Memory();
        return false;
    });
    EXPECT_LT(engine::GraphicsDevice::Textures().Memory() - before, 100'000u) << "but for some letters";
}

TEST_F(Intro, TheMascotGreetsInSilenceWhenTheSoundsAreOff) {
    Quillory::SavedData::Init(false);
    Quillory::SavedData::SetInt("sounds_enabled", 0);
    Start();
    const auto& voice = Scenes::FindObject("Loader")->Get<engine::AudioSource>();
    PlayUntil([&] { return voice.IsPlaying(); });
    EXPECT_TRUE(voice.isMuted);
}

TEST_F(Intro, TheMascotHasTheSizeOfTheClosestShapeOfScreen) {
    engine::Window::Resize({1024, 768});
    Scenes::Load("Quillory_Intro");
    PlayUntil([] { return Scenes::ActiveName() == "Quillory_Intro"; });
    RunFrames(1);
    EXPECT_FLOAT_EQ(Scenes::FindObject("Canvas")->Child("Mascot")->LocalScale().x, 1.3f);
}

TEST_F(Intro, TheBarReportsOnceThatItIsFullAndThenForgetsItsListeners) {
    auto& bar = root.Add<ProgressBar>();
    std::vector<float> changes;
    int done = 0;
    bar.OnChangeEvent.Add(engine::Forever, [&](float percent) { changes.push_back(percent); });
    bar.OnDoneEvent.Add(engine::Forever, [&] { ++done; });
    bar.Value = 0.459f;
    bar.Refresh();
    bar.Value = 1;
    bar.Refresh();
    EXPECT_EQ(done, 0);
    bar.Refresh();
    bar.Refresh();
    EXPECT_EQ(done, 1);
    EXPECT_EQ(changes, (std::vector<float>{45, 100}));
}

}
