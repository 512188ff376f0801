#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/gate/SubscriptionParentalGatePopup.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/panel/SubscriptionView.h"
#include "quillory/club/panel/ToastSystem.h"
#include "quillory/club/popups/BlockerPopup.h"
#include "quillory/club/popups/LoadingPopup.h"
#include "quillory/club/popups/WarningHeaderPopup.h"
#include "quillory/config/ConfigHands.h"

namespace Quillory::Subscription::Popups {

using testing::ElementsAre;

class ClubPopups : public ClubStage {
protected:
    void OpenGate() {
        SubscriptionParentalGatePopup::Open(
            {engine::Forever, [this](bool passed) { answers.push_back(passed); }});
    }
    static engine::SceneObject* Gate() { return Find("SubscriptionParentalGatePopup"); }
    static void Type(std::string_view digits) {
        for (const char digit : digits) TapOn("GateKey" + std::string(1, digit));
    }
    std::vector<bool> answers;
};

TEST_F(ClubPopups, TheGateLetsWholeYearsBetweenItsAgesPass) {
    ConfigHand::own.info.emplace().updated_readable = "2021-06-01 12:00:00";
    const std::pair<const char*, bool> years[] = {{"2003", true},  {"2004", false}, {"1921", true},
                                                  {"1920", false}, {"2022", false}, {"0000", false}};
    for (const auto& [year, passes] : years) {
        SCOPED_TRACE(year);
        answers.clear();
        OpenGate();
        RunFor(0.5);
        Type(year);
        // The gate is closing: further keys and its close button do nothing.
        if (Gate()) Gate()->Call("NumberButtonClicked", "1");
        if (Gate()) Gate()->Call("OnClickClose");
        EXPECT_THAT(answers, ElementsAre(passes));
        RunFor(0.5);
        EXPECT_EQ(Gate(), nullptr);
    }
}

TEST_F(ClubPopups, TheGateShowsAndTakesBackDigits) {
    OpenGate();
    EXPECT_FALSE(BlockerPopup::IsOpened());
    RunFor(0.5);
    const auto shown = [] {
        std::string text;
        for (const char* place : {"First", "Second", "Third", "Fourth"}) {
            const auto& digit = *Find(place);
            text +=
                digit.Child("Dot")->IsActive() ? "." : digit.Child("Text")->Get<engine::Label>().GetText();
        }
        return text;
    };
    TapOn("GateKeyDelete");
    EXPECT_EQ(shown(), "....");
    Type("19");
    EXPECT_EQ(shown(), "19..");
    TapOn("GateKeyDelete");
    EXPECT_EQ(shown(), "1...");
    EXPECT_THAT(answers, ElementsAre());
}

TEST_F(ClubPopups, ACloseButtonCountsOnceThePopupHasArrived) {
    int closed = 0;
    OpenGate();
    Gate()->Get<SubscriptionPopup>().OnClosed.Add(engine::Forever, [&] { ++closed; });
    RunFor(0.2);
    Gate()->Call("OnClickClose");
    RunFor(1);
    ASSERT_NE(Gate(), nullptr);
    Gate()->Call("OnClickClose");
    Gate()->Call("OnClickClose");
    EXPECT_THAT(answers, ElementsAre(false));
    RunFor(0.5);
    EXPECT_EQ(Gate(), nullptr);
    EXPECT_EQ(closed, 1);
}

TEST_F(ClubPopups, TheLastOneOpenedLiesOnTop) {
    std::vector<int> orders;
    SubscriptionPopup::OnAnyPopupOpened.Add(engine::Forever, [&](SubscriptionPopup& popup) {
        orders.push_back(popup.Object().Get<engine::Canvas>().Order());
    });
    LoadingPopup::Open();
    OpenGate();
    LoadingPopup::InstantDisable();
    LoadingPopup::Open();
    // The blocker opens before the gate.
    EXPECT_THAT(orders, ElementsAre(200, 201, 202, 203));
    EXPECT_LT(Views::TabUnavailableView::Open().Object().Get<engine::Canvas>().Order(), 200);
}

TEST_F(ClubPopups, LoadingEndsByItsTestItsTimeOrItsCaller) {
    bool isLoaded = false;
    const struct {
        const char* what;
        std::function<void()> end;
        float wait;
    } cases[] = {{"test", [&] { isLoaded = true; }, 0},
                 {"time", [] {}, 1.5f},
                 {"caller", [] { LoadingPopup::Disable(); }, 0}};
    for (const auto& [what, end, wait] : cases) {
        SCOPED_TRACE(what);
        isLoaded = false;
        LoadingPopup::Open([&] { return isLoaded; }, 2.5f);
        RunFor(1);
        EXPECT_TRUE(LoadingPopup::IsOpened());
        end();
        RunFor(wait + 0.2);
        // Opened again while it fades, it goes all the same.
        LoadingPopup::Open();
        RunFor(0.4);
        EXPECT_FALSE(LoadingPopup::IsOpened());
    }
}

TEST_F(ClubPopups, LoadingNeverLocksAnybodyIn) {
    LoadingPopup::Open([] { return false; }, 1000);
    LoadingPopup::Open();
    RunFor(14);
    LoadingPopup::GoOn();
    RunFor(14);
    EXPECT_TRUE(LoadingPopup::IsOpened());
    RunFor(1.5);
    EXPECT_TRUE(LoadingPopup::HasGivenUp());
    EXPECT_FALSE(LoadingPopup::IsOpened());
}

TEST_F(ClubPopups, ViewsGoWhenATabOpensOrTheGameIsPlayedAndPopupsStay) {
    for (const auto& happen :
         {std::function<void()>([] { SubscriptionRoot::TabOpened(ContentTabType::Games); }),
          std::function<void()>([] { SubscriptionRoot::PlayButtonClicked(); })}) {
        int closed = 0;
        auto& view = Views::TabUnavailableView::Open();
        view.OnClosed.Add(engine::Forever, [&] { ++closed; });
        if (!Gate()) OpenGate();
        RunFor(0.1);
        happen();
        RunFor(0.5);
        EXPECT_EQ(Find("TabUnavailableView"), nullptr);
        EXPECT_EQ(closed, 1);
        EXPECT_NE(Gate(), nullptr);
    }
}

TEST_F(ClubPopups, AViewTakesTheSecondOfTwoQuickTaps) {
    int taps = 0;
    engine::SceneObject& below = Box("Below", page, {}, {2000, 1000});
    below.Add<engine::Button>().OnClick.Add(engine::Forever, [&] { ++taps; });
    const engine::vec2 place = CentreOf("Below");
    Tap(place);
    ASSERT_EQ(taps, 1);
    AuthenticationData::signed_in = true;  // one of them is only there for members
    for (const char* name : {"ChangePasswordView", "CreateVezaRureAccountView", "ManageAccountView",
                             "SignInVezarureView", "TabUnavailableView"}) {
        auto& view = Views::OpenView<Views::SubscriptionView>(name);
        Tap(place);
        EXPECT_EQ(taps, 1) << name;
        view.Object().DestroyNow();
    }
}

TEST_F(ClubPopups, TwoQuickTapsLeaveOneView) {
    AuthenticationData::signed_in = true;
    const Ref<Views::SubscriptionView> below = Views::OpenView<Views::SubscriptionView>("ManageAccountView");
    RunFor(0.5);
    Views::OpenView<Views::SubscriptionView>("ChangePasswordView");
    RunFor(0.5);
    const engine::vec2 back = CentreOf("ChangePasswordView/SafeArea/Room/Holder/Back");
    Tap(back);
    Tap(back);
    RunFor(0.5);
    EXPECT_FALSE(Find("ChangePasswordView"));
    ASSERT_TRUE(below && !below->IsClosing());
    Tap(back);
    EXPECT_TRUE(below->IsClosing());
}

TEST_F(ClubPopups, MessagesComeAndGoByThemselves) {
    WarningHeaderPopup::Open("No connection");
    UI::ToastSystem::Show("first");
    UI::ToastSystem::Show("Copied");
    RunFor(0.5);
    EXPECT_TRUE(IsSeen("ToastMessage") && IsSeen("WarningHeaderPopup/Holder/Text"));
    EXPECT_EQ(engine::Scenes::FindAll<UI::ToastMessageView>().size(), 1u);
    RunFor(2.4);
    EXPECT_TRUE(IsSeen("WarningHeaderPopup/Holder/Text"));
    RunFor(1.2);
    EXPECT_EQ(Find("ToastMessage"), nullptr);
    EXPECT_EQ(Find("WarningHeaderPopup"), nullptr);
}

}
