#include "quillory/club/panel/SubscriptionRoot.h"

#include "engine/ui/widgets/Button.h"
#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"

namespace Quillory::Subscription {
namespace {

using enum ContentTabType;
using enum SubscriptionButtonPlacement;
using testing::ElementsAre;

class ClubPanel : public ClubStage {
protected:
    ClubPanel() {
        SubscriptionRoot::Start();
        SubscriptionRoot::PlayButtonClicked.Add(engine::Forever, [this] { ++played; });
        SubscriptionRoot::OnClosed.Add(engine::Forever, [this] { ++closed; });
        SubscriptionRoot::TabOpened.Add(engine::Forever,
                                        [this](ContentTabType tab) { opened.push_back(tab); });
    }

    /// Turns the phone, as the game sees it.
    static void Rotate(engine::ivec2 size) {
        engine::Window::Resize(size);
        RunFrames(2);
    }
    static void TypeYear(std::string_view year) {
        for (const char digit : year) TapOn("GateKey" + std::string(1, digit));
    }

    int played = 0;
    int closed = 0;
    std::vector<ContentTabType> opened;
};

}

TEST_F(ClubPanel, OverTheTitleScreenOnlyTheMenuShowsAndItsSwitchesWork) {
    SubscriptionDisplaySettings::ShowNavigationBarVisual = false;
    SubscriptionRoot::BackgroundOverlayEnabled = false;
    for (const auto size : {PHONE, UPRIGHT_PHONE, TABLET, UPRIGHT_TABLET}) {
        SCOPED_TRACE(testing::Message() << size.x << " x " << size.y);
        Rotate(size);
        SubscriptionRoot::Open(None, intro, {});
        EXPECT_TRUE(SubscriptionRoot::IsOpen());
        EXPECT_FALSE(IsSeen("SoundButton"));
        RunFor(0.7);
        EXPECT_TRUE(IsSeen("SoundButton") && IsSeen("MusicButton") && IsSeen("PrivacyButton") &&
                    IsSeen("TermsButton"));
        EXPECT_EQ(Find("VibrationsButton"), nullptr) << "this device offers none";
        EXPECT_EQ(Find("PlayTabButton"), nullptr);

        for (const bool isOn : {false, true}) {
            TapOn("SoundButton");
            EXPECT_EQ(IndicatorManager::GetController(IndicatorType::Sounds).Value(), isOn);
            EXPECT_TRUE(IndicatorManager::GetController(IndicatorType::Music).Value());
        }
    }
    SubscriptionRoot::Close({}, false);
    RunFor(0.3);
    EXPECT_EQ(Find("SoundButton"), nullptr);
    EXPECT_EQ(played, 0);
}

TEST_F(ClubPanel, ATapBesideTheMenuClosesItButNeverATab) {
    SubscriptionRoot::Open(None, intro, "rootButton");
    RunFor(0.7);
    TapOn("ZeruZevTabButton");
    RunFor(0.7);
    EXPECT_EQ(SubscriptionRoot::CurrentlyOpenTab(), ZeruZev);
    EXPECT_EQ(Find("SoundButton"), nullptr) << "the menu makes room for the tab";
    Find("Overlay")->Get<engine::Button>().OnClick();
    EXPECT_EQ(SubscriptionRoot::CurrentlyOpenTab(), ZeruZev);

    TapOn("PlayTabButton");
    EXPECT_FALSE(SubscriptionRoot::IsOpen());
    EXPECT_EQ(played, 1);
    SubscriptionRoot::Open(None);
    RunFor(0.7);
    const int before = closed;
    Tap(engine::vec2(PHONE) * 0.5f);
    EXPECT_FALSE(SubscriptionRoot::IsOpen());
    EXPECT_EQ(closed, before + 1);
    EXPECT_EQ(played, 1);
    EXPECT_THAT(opened, ElementsAre(ZeruZev));
}

TEST_F(ClubPanel, ANewPageStandsStillFromTheStart) {
    VezaRureTabAssets assets;
    for (auto* page : {&assets.landscape, &assets.portrait})
        page->choose_all_games_button.subscribed_url_visible = true;
    SubscriptionAssets::VezaRureTab = std::make_shared<VezaRureTabAssets>(assets);
    for (const auto size : {PHONE, UPRIGHT_PHONE, TABLET, UPRIGHT_TABLET}) {
        Rotate(size);
        SubscriptionRoot::Open(VezaRure);
        const float place = CentreOf("AllGamesButton").y;
        RunFor(0.3);
        EXPECT_NEAR(CentreOf("AllGamesButton").y, place, 0.5) << size.x << " x " << size.y;
    }
}

TEST_F(ClubPanel, TellsAnalyticsWhereItWasOpenedAndHowItClosed) {
    std::vector<std::string> events;
    SubscriptionQuilPulseAnalytics::OnEvent.Add(engine::Forever, [&](const auto& event) {
        events.push_back(event.name + " " + event.placement + " " + event.subPlacement.value_or("-") + " " +
                         event.action + " " + event.category.value_or("-") + " " + event.label.value_or("-"));
    });
    SubscriptionRoot::Open(ZeruZev, intro, "rootButton");
    SubscriptionRoot::Open(ZeruZev);
    SubscriptionRoot::Close("close_button", true);
    SubscriptionRoot::Close({}, false);
    EXPECT_THAT(events, ElementsAre("qcb_a intro rootButton tab_opened ZeruZev -",
                                    "qcb intro rootButton nav_bar_closed ZeruZev close_button",
                                    "qcb none - nav_bar_closed None -"));
}

TEST_F(ClubPanel, ATabOpensAsSoonAsItsContentIsThere) {
    SubscriptionRoot::Open(VezaRure);
    RunFor(6);
    EXPECT_TRUE(IsSeen("LoadingIndicator"));
    EXPECT_THAT(opened, ElementsAre());
    SubscriptionAssets::VezaRureTab = std::make_shared<VezaRureTabAssets>();
    RunFor(0.2);
    EXPECT_EQ(SubscriptionRoot::CurrentlyOpenTab(), VezaRure);
    RunFor(0.5);
    EXPECT_EQ(Find("LoadingIndicator"), nullptr);
}

TEST_F(ClubPanel, ATabWithoutContentSaysSoAfterSevenSeconds) {
    SubscriptionRoot::Open(VezaRure);
    RunFor(6.9);
    EXPECT_EQ(Find("TabUnavailableView"), nullptr);
    RunFor(0.7);
    EXPECT_TRUE(IsSeen("TabUnavailableButton"));
    EXPECT_EQ(SubscriptionRoot::LoadingTab(), None);
    TapOn("TabUnavailableButton");
    RunFor(0.5);
    EXPECT_EQ(Find("TabUnavailableView"), nullptr);
    EXPECT_TRUE(SubscriptionRoot::IsOpen()) << "in its menu state";
}

TEST_F(ClubPanel, SaysSorryForOnePageAtATime) {
    SubscriptionRoot::Open(VezaRure);
    RunFor(3);
    TapOn("ProfileTabButton");
    RunFor(5);
    EXPECT_TRUE(Find("TabUnavailableView")) << "behind the gate";
    TypeYear("1985");
    RunFor(3);
    EXPECT_FALSE(Find("TabUnavailableView")) << "while the next page is waited for";
    RunFor(5);
    TapOn("TabUnavailableButton");
    RunFor(0.5);
    EXPECT_FALSE(Find("TabUnavailableView"));
}

TEST_F(ClubPanel, WhateverHappensDuringAWaitEndsIt) {
    const std::pair<const char*, std::function<void()>> disturbances[] = {
        {"closed", [] { SubscriptionRoot::Close({}, false); }},
        {"turned", [] { Rotate(UPRIGHT_PHONE); }},
        {"turned back", [] { Rotate(PHONE); }},
        {"another tab", [] { SubscriptionRoot::Open(ZeruZev); }},
        {"menu", [] { SubscriptionRoot::Open(None); }},
    };
    for (const auto& [name, disturb] : disturbances) {
        SCOPED_TRACE(name);
        SubscriptionRoot::Open(Games);
        RunFor(3);
        disturb();
        const ContentTabType shown = SubscriptionRoot::LoadingTab();
        SubscriptionAssets::GamesTab = nullptr;
        RunFor(8);
        EXPECT_EQ(SubscriptionRoot::LoadingTab(), shown);
        EXPECT_EQ(Find("TabUnavailableView"), nullptr);
        SubscriptionRoot::Close({}, false);
        RunFor(1);
    }
}

TEST_F(ClubPanel, TurningTheScreenBuildsItAnewInItsMenuState) {
    SubscriptionRoot::Open(ZeruZev);
    RunFor(1);
    Rotate(UPRIGHT_PHONE);
    EXPECT_EQ(SubscriptionRoot::LoadingTab(), None);
    RunFor(1);
    EXPECT_EQ(engine::Scenes::FindAll<SubscriptionRoot>().size(), 1u);
    EXPECT_EQ(engine::Scenes::FindAll<SubscriptionRootUtils>().size(), 1u);
    EXPECT_TRUE(IsSeen("ProfileTabButton"));
    EXPECT_LT(CentreOf("PlayTabButton").y, 200) << "the bar lies below";

    SubscriptionRoot::Close({}, false);
    Rotate(PHONE);
    EXPECT_FALSE(SubscriptionRoot::IsOpen());
    EXPECT_TRUE(engine::Scenes::FindAll<SubscriptionRoot>().empty()) << "until it is opened again";
    SubscriptionRoot::Open(None);
    RunFor(1);
    EXPECT_GT(CentreOf("PlayTabButton").x, 2000) << "the bar stands at the right";
}

TEST_F(ClubPanel, AnotherSceneForgetsTheTabsThatAreNotShown) {
    SubscriptionRoot::Open(ZeruZev);
    const Ref<engine::SceneObject> tab = Find("ZeruzevTab");
    engine::Scenes::SceneChanged();
    RunFrames(1);
    EXPECT_EQ(SubscriptionRoot::CurrentlyOpenTab(), ZeruZev);
    SubscriptionRoot::Close({}, false);
    EXPECT_TRUE(tab);
    engine::Scenes::SceneChanged();
    RunFrames(1);
    EXPECT_FALSE(tab);
    SubscriptionRoot::Open(ZeruZev);
    EXPECT_EQ(SubscriptionRoot::CurrentlyOpenTab(), ZeruZev);
}

// --- the parents' page
// --------------------------------------------------------------------------------------

TEST_F(ClubPanel, OnlyGrownUpsGetToTheParentsPage) {
    SubscriptionDataConfig::isLoadedFromServer = true;
    const struct {
        const char* what;
        std::function<void()> act;
        bool opens;
    } cases[] = {
        {"a child's year", [] { TypeYear("2020"); }, false},
        {"a year to come", [] { TypeYear("9999"); }, false},
        {"closed after three digits",
         [] {
             TypeYear("198");
             TapOn("SubscriptionParentalGatePopup/Holder/Close");
         },
         false},
        {"destroyed", [] { Find("SubscriptionParentalGatePopup")->Destroy(); }, false},
        {"turned, then a child's year",
         [] {
             Rotate(UPRIGHT_PHONE);
             TypeYear("2020");
             Rotate(PHONE);
         },
         false},
        {"a grown-up's year", [] { TypeYear("1985"); }, true},
    };
    for (const auto& [what, act, opens] : cases) {
        SCOPED_TRACE(what);
        SubscriptionRoot::Open(None);
        RunFor(1);
        TapOn("ProfileTabButton");
        RunFor(0.5);
        EXPECT_NE(SubscriptionRoot::LoadingTab(), Profile);
        act();
        RunFor(1);
        EXPECT_EQ(SubscriptionRoot::CurrentlyOpenTab() == Profile, opens);
        EXPECT_EQ(Find("SubscriptionParentalGatePopup"), nullptr);
        SubscriptionRoot::Close({}, false);
        RunFor(1);
    }
}

}
