#include "quillory/base/ads/PanelAdController.h"

#include "AdStage.h"
#include "engine/log/Log.h"
#include "quillory/base/ads/InGameAdUnit.h"
#include "quillory/base/ads/InGameAdUnitClickHandler.h"
#include "quillory/base/club/SubscriptionFacade.h"

using namespace Quillory;

namespace {

/// A club whose configuration comes when the test wants it.
struct Club : ISubscriptionPackageListener {
    bool IsSubscriptionEnabled() const override { return true; }
    bool ConfigIsLoaded() const override { return isLoaded; }
    bool InterstitialAdsEnabled() const override { return true; }
    bool RewardedAdsEnabled() const override { return true; }
    bool PromoAdsEnabled() const override { return hasPanels; }
    std::string ConfigFileName() const override { return {}; }
    void AddConfigLoadedListener(const Action&) override {}
    void RemoveConfigLoadedListener(const Action&) override {}
    static inline bool isLoaded = false;
    static inline bool hasPanels = true;
};

class PanelNetwork : public FakeNetwork {
public:
    using FakeNetwork::FakeNetwork;
    bool ShowAd(AdData&) override {
        ++shown;
        return false;  // as panels do
    }
    void HidePanelAd(bool) override { ++hidden; }
    int shown = 0;
    int hidden = 0;
};

class PanelAds : public AdStage {
protected:
    PanelAds() {
        SubscriptionFacade::SetListener(std::make_unique<Club>());
        Club::isLoaded = false;
        Club::hasPanels = true;
        AdServices::Register(network);
        Configure(9);
        AddAd(AdLocation::KEYWORD_START_PANEL, 9, "panel");
    }
    ~PanelAds() override { SubscriptionFacade::SetListener(nullptr); }

    std::shared_ptr<PanelNetwork> network = std::make_shared<PanelNetwork>(9);
};

}

TEST_F(PanelAds, ComeOnceTheClubAllowsThemAndGoWithTheirScene) {
    Start();
    engine::SceneObject& scene = engine::SceneObject::Create("Scene");
    scene.Add<PanelAdController>();
    Tick(1);
    EXPECT_EQ(network->shown, 0) << "nobody knows yet whether the club wants them";
    Club::isLoaded = true;
    Club::hasPanels = false;
    Tick(1);
    EXPECT_EQ(network->shown, 0);
    Club::hasPanels = true;
    Tick(1);
    EXPECT_EQ(network->shown, 1);
    scene.DestroyNow();
    EXPECT_EQ(network->hidden, 1);
}

TEST_F(PanelAds, StayAwayOnceAButtonHasSentThemAway) {
    Start();
    Club::isLoaded = true;
    root.Add<PanelAdController>();
    Tick(1);
    root.Call("Hide");
    Tick(1);
    EXPECT_EQ(network->shown, 1);
    EXPECT_EQ(network->hidden, 1);
}

TEST_F(PanelAds, APlaceWithoutAdsIsReportedOnceAndNotInEveryFrame) {
    AddAd(reward, 9, "video");
    ConfigHand::own.ads.front().ad.front().enabled = false;
    int errors = 0;
    engine::Log::OnMessage.Add(engine::Forever, [&](const engine::LogMessage& message) {
        errors += message.text.find("start_panel") != std::string::npos;
    });
    Start();
    Club::isLoaded = true;
    root.Add<PanelAdController>();
    Tick(2);
    EXPECT_EQ(errors, 1);
}

TEST_F(PanelAds, SurfacesInTheSceneAreKnownWhileTheyAreEnabled) {
    Start();
    int added = 0, removed = 0, taps = 0;
    AdServices::OnAddInGameAdUnit.Add(&root, [&](Ref<InGameAdUnit>) { ++added; });
    AdServices::OnRemoveInGameAdUnit.Add(&root, [&](Ref<InGameAdUnit>) { ++removed; });
    engine::SceneObject& board = engine::SceneObject::Create("Board");
    auto& unit = board.Add<InGameAdUnit>();
    auto& handler = board.Add<InGameAdUnitClickHandler>();
    unit.InteractEvent.Add(&root, [&](Ref<InGameAdUnit>) { ++taps; });
    EXPECT_EQ(unit.CurrentState(), InGameAdUnit::State::Enabled);

    handler.OnPointerClick({});
    EXPECT_EQ(taps, 1);
    unit.SetHandleClick(false);
    handler.OnPointerClick({});
    unit.SetHandleClick(true);
    unit.InteractableUnit = false;
    handler.OnPointerClick({});
    EXPECT_EQ(taps, 1);

    unit.SetShowing(*network);
    EXPECT_EQ(unit.CurrentState(), InGameAdUnit::State::ShowingAd);
    EXPECT_FALSE(unit.Show());
    board.SetActive(false);
    EXPECT_EQ(unit.CurrentState(), InGameAdUnit::State::Disabled);
    EXPECT_EQ(added, 1);
    EXPECT_EQ(removed, 1);
}
