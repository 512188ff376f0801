#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/analytics/ads/AdPopup.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"
#include "tessary/shared/popups/GlobalMessage.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/UiKit.h"

using Tessary::Analytics::AdPopup;

namespace Tessary::Shared::UI {

class Popups : public UiKit {
protected:
    Popups() {
        popups.OnPopupShown.Add(engine::Forever, [this](PopupType type) { events += engine::NameOf(type); });
        popups.OnPopupHidden.Add(engine::Forever, [this] { events += " hidden "; });
        Coins().Initialize();
    }
    static CoinsController& Coins() { return *CoinsController::Instance; }

    /// How many popups can be seen.
    int CountShown() const { return pause.Object().IsActive() + offer.Object().IsActive(); }
    const engine::Image& Fade() const { return layer.Child("Fade")->Get<engine::Image>(); }
    Action Note(const char* what) {
        return {engine::Forever, [this, what] { events += what; }};
    }
    AdPopup::Offer ForCoins(int price) {
        return {.type = AdPopup::AdPopupType::CoinsOnly,
                .onClose = Note(" closed "),
                .price = price,
                .onBought = Note(" bought "),
                .onNotEnoughCoins = Note(" poor ")};
    }
    void TapOn(const char* path) { Tap(CentreOf(*layer.Child(path))); }

    SceneObject& layer = Make(R"({
        "template": "ui/popups/layer",
        "PopupsController": { "popups": ["#Pause", "#Offer"] },
        "children": [
            { "template": "ui/popups/popup", "name": "Pause", "scale": 0.5, "PopupBase": { "popupType": "GamePaused" } },
            { "template": "ui/popups/offer", "name": "Offer" }
        ]
    })");
    PopupsController& popups = layer.Get<PopupsController>();
    PopupBase& pause = layer.Child("Pause")->Get<PopupBase>();
    AdPopup& offer = layer.Child("Offer")->Get<AdPopup>();
    std::string events;
};

TEST_F(Popups, OneIsShownAtATimeOverAFadeThatTakesTheTouches) {
    EXPECT_EQ(CountShown(), 0);
    EXPECT_FALSE(Fade().Object().IsActive());

    popups.ShowPopup(PopupType::GamePaused);
    RunFor(0.6);
    EXPECT_EQ(pause.Object().LocalScale(), vec3(1)) << "whatever was authored";
    EXPECT_NEAR(Fade().GetColor().a, 0xb0 / 255.0f, 1e-3);
    EXPECT_EQ(canvas.ElementsAt({5, 5}).front(), &Fade());

    popups.ShowPopup(PopupType::GetBooster);
    EXPECT_EQ(CountShown(), 1);
    RunFor(0.6);
    popups.HidePopup(pause);
    EXPECT_TRUE(popups.IsPopupShown()) << "one that isn't shown changes nothing";
    popups.HideActivePopup();
    popups.HideActivePopup();
    RunFor(0.2);
    EXPECT_EQ(CountShown(), 0);
    EXPECT_FALSE(Fade().Object().IsActive());
    EXPECT_EQ(events, "GamePausedGetBooster hidden ");
}

TEST_F(Popups, KeepTheirCloseButtonOnANarrowScreen) {
    engine::Window::Resize({500, 900});
    popups.ShowPopup(PopupType::GamePaused);
    RunFor(0.6);
    TapOn("Pause/Close");
    RunFor(0.2);
    EXPECT_EQ(CountShown(), 0);
}

TEST_F(Popups, TheCloseButtonHidesThePopupBeforeOthersHearOfIt) {
    popups.ShowPopup(PopupType::GamePaused);
    pause.OnClose.Add(Note("closed"));
    RunFor(0.6);
    TapOn("Pause/Close");
    TapOn("Pause/Close");
    RunFor(0.2);
    EXPECT_EQ(events, "GamePaused hidden closed") << "a second tap, on a popup that hides, does nothing";
    EXPECT_EQ(CountShown(), 0);
}

TEST_F(Popups, AnOfferMayComeBetweenAPopupAndItsReturn) {
    popups.TryShowMinimizedPopup();
    popups.ShowPopup(PopupType::GamePaused);
    RunFor(0.6);
    popups.TryMinimizeActivePopup();
    EXPECT_FALSE(popups.IsPopupShown());
    EXPECT_FALSE(Fade().Object().IsActive()) << "the fade goes at once, too";
    popups.ShowPopup(PopupType::GetBooster);
    popups.TryShowMinimizedPopup();
    popups.TryShowMinimizedPopup();
    RunFor(0.6);
    EXPECT_EQ(CountShown(), 1);
    EXPECT_TRUE(pause.Object().IsActive());
    EXPECT_EQ(events, "GamePaused hidden GetBoosterGamePaused");
}

TEST_F(Popups, AMissingOneIsAnErrorThatChangesNothingAndAnotherClassShowsNothing) {
    popups.ShowPopup(PopupType::GamePaused);
    EXPECT_THROW(popups.ShowPopup(PopupType::RoomUnlock), std::out_of_range);
    EXPECT_EQ(popups.ShowPopup<AdPopup>(PopupType::GamePaused), nullptr);
    EXPECT_EQ(popups.ShowPopup<AdPopup>(PopupType::GetBooster), &offer);
    EXPECT_EQ(events, "GamePausedGetBooster");
}

TEST_F(Popups, NothingCanBeBoughtTwice) {
    Coins().AddCoins(100, true);
    // Two offers that were hidden without an answer must not be taken together with the third.
    for (int price : {7, 9, 20}) {
        popups.ShowPopup(PopupType::GetBooster);
        offer.Init(ForCoins(price));
        RunFor(0.6);
        if (price != 20) popups.HideActivePopup();
    }
    events.clear();
    popups.TryShowCoinsBar(0.5f);
    RunFor(0.6);
    TapOn("Offer/Buttons/Buy");
    TapOn("Offer/Buttons/Buy");
    EXPECT_EQ(Coins().CurrentCount(), 80);
    EXPECT_EQ(events, " bought ") << "hiding the popup is up to the caller";
    RunFor(0.3);
    EXPECT_EQ(layer.FindInChildren<Shared::CoinsBar>()->Object().FindInChildren<engine::Label>()->GetText(),
              "80");

    TapOn("Offer/Close");
    EXPECT_EQ(events, " bought  hidden ");
}

TEST_F(Popups, AnOfferThatCannotBePaidStaysAndSaysSo) {
    Coins().AddCoins(19, true);
    popups.ShowPopup(PopupType::GetBooster);
    offer.Init(ForCoins(20));
    EXPECT_FALSE(layer.Child("Offer/Buttons/Ad")->IsActive());
    RunFor(0.6);
    TapOn("Offer/Buttons/Buy");
    EXPECT_EQ(GlobalMessage::Instance->Object().FindInChildren<engine::Label>()->GetText(),
              "Not enough coins!");
    TapOn("Offer/Close");
    EXPECT_EQ(events, "GetBooster poor  hidden  closed ");
    EXPECT_EQ(Coins().CurrentCount(), 19);
}

TEST_F(Popups, AMessageStaysFiveSecondsAfterTheLastOneCame) {
    GlobalMessage& message = *GlobalMessage::Instance;
    const SceneObject& panel = *message.Object().Child("Canvas/SafeArea/Panel");
    const auto isSeen = [&] { return CentreOf(panel).y < 720; };
    RunFrames(1);
    EXPECT_FALSE(isSeen());
    message.ShowAdNotAvailable();
    RunFor(3);
    EXPECT_TRUE(isSeen());
    message.Show("Hello");
    RunFor(4.9);
    EXPECT_TRUE(isSeen());
    RunFor(0.7);
    EXPECT_FALSE(isSeen());
}

}
