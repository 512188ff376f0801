#include <thread>

#include "engine/sound/AudioSource.h"
#include "engine/Stage.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/touch/TouchControls.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"

using engine::Scenes;
using Quillory::Subscription::SubscriptionDisplaySettings;
using Quillory::Subscription::SubscriptionRoot;
using namespace Tessary::Shared;

namespace Tessary::Start {

class TitleScreens : public engine::Stage {
protected:
    TitleScreens() {
        Quillory::SavedData::Init(false);
        SceneObject& touches = SceneObject::Create("Touches");
        touches.SetPersistent();
        touches.Add<Quillory::TouchControls>();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        Show("TitleScreen");
    }

    static void Show(const std::string& scene) {
        const auto load = Scenes::Load(scene);
        RunWhile([&] { return !load->IsDone(); });
        RunFrames(1);
    }
    static void RunWhile(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 3600 && condition(); ++frame) {
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    static void Click(const char* button) { Scenes::FindObject(button)->Get<engine::Button>().OnClick(); }
};

TEST_F(TitleScreens, ThePlayButtonOpensTheHouseHoweverOftenItIsTapped) {
    EXPECT_FALSE(SubscriptionDisplaySettings::ShowNavigationBarVisual);
    EXPECT_FALSE(SubscriptionRoot::BackgroundOverlayEnabled);
    int covers = 0;
    SceneTransitionManager::SceneTransitionOutEvent.Add(engine::Forever, [&] { ++covers; });
    Click("PlayButton");
    Click("PlayButton");
    RunWhile([] { return SceneTransitionManager::Instance->IsTransitioning(); });
    EXPECT_EQ(Scenes::ActiveName(), "Dollhouse");
    EXPECT_EQ(covers, 1);
    EXPECT_TRUE(SubscriptionDisplaySettings::ShowNavigationBarVisual);
}

TEST_F(TitleScreens, TheClubHandsTheChildBackToTheHouse) {
    SubscriptionRoot::Close("", true);
    RunWhile([] { return SceneTransitionManager::Instance->IsTransitioning(); });
    EXPECT_EQ(Scenes::ActiveName(), "Dollhouse");
}

TEST_F(TitleScreens, TheClubsBarBringsItsOwnPlayButton) {
    Click("ClubBanner");
    EXPECT_EQ(Scenes::FindObject("PlayButton"), nullptr);
    Quillory::Subscription::SubscriptionDataConfig::SubscriptionEnabledChanged(false);
    EXPECT_EQ(Scenes::FindObject("ClubBanner"), nullptr) << "there is no club";
}

TEST_F(TitleScreens, MusicGoesOnWhenTheScreenComesBack) {
    const auto& music = AudioController::Instance->Object().Get<engine::AudioSource>();
    RunFor(1);
    const float before = music.PlaybackTime();
    ASSERT_GT(before, 0.5f);
    Show("TitleScreen");
    EXPECT_GT(music.PlaybackTime(), before);
}

}
