#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/ads/AdStage.h"
#include "quillory/base/ads/TestAdsController.h"
#include "quillory/base/ads/TestAdsWrapper.h"
#include "quillory/base/touch/TouchControls.h"

using namespace Quillory;
using engine::SceneObject;
using engine::Scenes;
using engine::Touches;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Counts the fingers that reach the game's own router.
class Router : public ISceneTouchController {
public:
    void TouchBegin(TouchInput&) override { ++begun; }
    void TouchContinue(TouchInput&, engine::TouchPhase) override {}
    void TouchEnd(TouchInput&) override { ++ended; }
    void TouchCancel(TouchInput&) override { ++cancelled; }
    int begun = 0;
    int ended = 0;
    int cancelled = 0;
};

/// A game that hears of touches in both ways, and test ads over it.
class TestAds : public AdStage {
protected:
    TestAds() {
        engine::Window::Resize({1280, 720});
        SceneObject& canvas = SceneObject::Create("GameCanvas");
        canvas.Add<engine::Canvas>();
        SceneObject& everywhere = SceneObject::Create("GameButton", &canvas);
        everywhere.SetPlacement({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {0, 0}});
        everywhere.Add<engine::Image>();
        everywhere.Add<engine::Button>().OnClick.Add(engine::Forever, [this] { ++gameClicks; });
        root.Add<TouchControls>().SetTouchController(&router);

        Instantiate(engine::Templates::Load("quillory/test-ads"));
        TestAdsWrapper::Register();
        ConfigHand::own.ad_networks.push_back(TestAdsWrapper::GetAdnetworkParameters());
        AddAd(reward, AdService::SERVICE_TEST_ADS, "video");
        AddAd(betweenScenes, AdService::SERVICE_TEST_ADS, "interstitial");
        ConfigHand::own.settings->ad_reward_time = 3;
    }

    static void Tap(std::initializer_list<engine::vec2> places) {
        int finger = 1;
        for (const engine::vec2 place : places) Touches::Press(finger++, place);
        Tick(0.1);
        while (finger > 1) Touches::Release(--finger);
        Tick(0.1);
    }
    static void Tap(std::string_view name) {
        const SceneObject* object = Scenes::FindObject(name);
        ASSERT_TRUE(object) << name;
        Tap({engine::vec2(object->Position())});
    }
    static std::string Text(std::string_view name) {
        return Scenes::FindObject(name)->FindInChildren<engine::Label>()->GetText();
    }

    Router router;
    int gameClicks = 0;
};

}

TEST_F(TestAds, PayOnlyWhoStaysUntilTheCountdownEnds) {
    Start();
    ASSERT_TRUE(AdServices::ShowAd(reward, Note()));
    Tick(1);
    EXPECT_EQ(Text("Place"), "watch_ad_button");
    EXPECT_EQ(Text("Type"), "video");
    EXPECT_EQ(Text("Countdown"), "3");
    Tick(1);
    EXPECT_EQ(Text("Countdown"), "2");
    EXPECT_FALSE(Scenes::FindObject("CloseCompleted"));
    Tap("CloseNotCompleted");
    EXPECT_THAT(std::exchange(told, {}), ElementsAre(false));
    EXPECT_FALSE(Scenes::FindObject("TestAd"));

    Tick(0.6);
    ASSERT_TRUE(AdServices::ShowAd(reward, Note()));
    Tick(10);
    EXPECT_THAT(told, IsEmpty()) << "it stays until it is closed";
    EXPECT_FALSE(Scenes::FindObject("CloseNotCompleted"));
    Tap("CloseCompleted");
    Tick(5);
    EXPECT_THAT(told, ElementsAre(true));
    EXPECT_EQ(AdServices::rewarded_videos_shown, 2);
}

TEST_F(TestAds, KeepEveryTouchFromTheGame) {
    Start();
    Tap({{300, 300}});
    EXPECT_EQ(gameClicks, 1);
    EXPECT_EQ(router.ended, 1);

    Touches::Press(7, {300, 300});
    Tick(0.1);
    AdServices::ShowAd(reward, Note());
    Tick(0.1);
    EXPECT_EQ(router.cancelled, 1) << "the finger that was down when the ad came";
    Touches::Release(7);
    Tap({{300, 300}, {640, 360}});
    Tap("CloseNotCompleted");
    EXPECT_EQ(gameClicks, 1);
    EXPECT_EQ(router.begun, 2);

    Tap({{300, 300}});
    EXPECT_EQ(gameClicks, 2);
    EXPECT_EQ(router.begun, 3);
}

TEST_F(TestAds, CloseOnceUnderTwoFingers) {
    Start();
    AdServices::ShowAd(reward, Note());
    Tick(1);
    TestAdsController::instance->CloseAd(false);
    TestAdsController::instance->CloseAd(true);
    Tick(1);
    EXPECT_THAT(told, ElementsAre(false));
}

TEST_F(TestAds, OutliveTheSceneThatAskedForThem) {
    TestAdsController::instance->Object().SetPersistent();
    Start();
    AdServices::ShowAd(reward, Note());
    Tick(1);
    EXPECT_TRUE(Scenes::FindObject("TestAd")->IsBelow(TestAdsController::instance->Object()));
}

TEST_F(TestAds, TakeThePlaceOfEveryNetworkForDevelopers) {
    ConfigHand::own.ad_networks.clear();
    ConfigHand::own.ads.clear();
    FakeNetwork& network = AddNetwork(17);
    AddAd(reward, 17, "video");
    AddAd(AdLocation::KEYWORD_TIMED_GIFT, 4, "video");
    AddAd(betweenScenes, 17, "interstitial");
    Start();
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(AdServices::CanShowAd(reward, true));
        EXPECT_FALSE(AdServices::CanShowAd(AdLocation::KEYWORD_TIMED_GIFT, true));
        for (int i = 0; i < 2; ++i) AdServices::SetupTestAds();
        EXPECT_THAT(AdServices::unique_ads, testing::SizeIs(2));
        EXPECT_FALSE(AdServices::CanShowAd(reward, true)) << "the network's own ad is still there";
        Tick(1);
        for (int i = 0; i < 20; ++i) {
            const auto& place = i % 2 ? reward : AdLocation::KEYWORD_TIMED_GIFT;
            ASSERT_TRUE(AdServices::ShowAd(place, Note())) << place.keyword;
            ASSERT_EQ(AdServices::active_service->service_id, AdService::SERVICE_TEST_ADS);
            Tick(0.2);
            EXPECT_EQ(Text("Place"), place.keyword);
            Tap("CloseNotCompleted");
            Tick(0.6);
        }
        AdServices::state = AdServices::STATE_LOADING_CONFIG;
        Tick(1);
    }
    ASSERT_TRUE(AdServices::ShowAd(reward, Note()));
    EXPECT_EQ(AdServices::active_service.Get(), &network);
}
