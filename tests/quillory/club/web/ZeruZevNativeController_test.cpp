#include "quillory/club/web/ZeruZevNativeController.h"

#include <filesystem>
#include <fstream>

#include "engine/objects/Frame.h"
#include "engine/sound/AudioListener.h"
#include "publisher/LocalPublisher.h"
#include "quillory/analytics/service/QuilPulseEvent.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/browser/BrowserStage.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/popups/BlockerPopup.h"
#include "quillory/club/popups/LoadingPopup.h"
#include "quillory/club/web/PageAddress.h"
#include "quillory/config/ConfigHands.h"

namespace Quillory::Subscription {

using engine::SceneObject;
using engine::Settings;
using Popups::BlockerPopup;
using Popups::LoadingPopup;

namespace {

/// The web tab before a phone's browser, with the publisher's site on this machine.
class WebTab : public BrowserStage {
protected:
    WebTab() {
        publisher.LayOverSettings();
        SavedData::Init(false);
        engine::Window::Resize({1080, 2340});
        ScreenShape::UpdateOrientationPlacement();
    }

    void Open() {
        SceneObject& tab =
            engine::Instantiate(engine::Templates::Load("club/Prefabs/Portrait/ZeruzevTab"), &page);
        web = tab.Child("Web");
        web->SetActive(true);
        RunFrames(1);
    }
    static bool IsPageThere() { return Find("View") != nullptr; }
    static bool SaysSorry() { return Find("WebRetryButton") != nullptr; }
    static void TryAgain() {
        RunFor(0.4);  // or it would be the second half of a double tap
        Tap(engine::vec2(Find("WebRetryButton")->Position()));
    }
    bool RunUntilLoaded() {
        return RunUntil([this] {
            return std::ranges::any_of(events,
                                       [](const auto& event) { return event.starts_with("finished"); });
        });
    }
    /// The page sends one of its lists, and then tells that it has.
    bool RunAllOf(const std::string& commands) {
        browser.ExecuteJS("for (const command of " + commands + ") sendToGame(command); sendToGame('done')");
        return static_cast<bool>(RunUntilEvent("heard done"));
    }

    /// Each has a folder until it has ended.
    static auto CountBrowsers() {
        const std::filesystem::directory_iterator folders(engine::DataFolder::Get() / "native/browser");
        return std::distance(begin(folders), end(folders));
    }

    LocalPublisher publisher;
    engine::Ref<SceneObject> web;
};

std::vector<pid_t> ChildrenOf(pid_t process) {
    std::vector<pid_t> found;
    for (const auto& task :
         std::filesystem::directory_iterator("/proc/" + std::to_string(process) + "/task")) {
        std::ifstream children(task.path() / "children");
        for (pid_t child = 0; children >> child;) found.push_back(child);
    }
    return found;
}

/// Debian starts it from a script, which is the child of this process.
void KillBrowser() {
    for (const pid_t child : ChildrenOf(getpid()))
        for (const pid_t grandchild : ChildrenOf(child)) kill(grandchild, SIGKILL);
}

}

TEST_F(WebTab, ObeysWhatItsPageMaySayAndNothingElse) {
    Settings::Replace("club_site_url", publisher.Address() + "/pages/club-developers-");
    Open();
    ASSERT_TRUE(RunUntilLoaded());
    ASSERT_TRUE(RunAllOf("nonsense"));
    EXPECT_FALSE(SubscriptionRoot::IsOpen());
    for (const char* command : {"commands[0]", "commands[1]"}) {
        browser.ExecuteJS("sendToGame(" + std::string(command) + ")");
        EXPECT_TRUE(RunUntil([] { return SubscriptionRoot::LoadingTab() == ContentTabType::Games; }))
            << command;
        EXPECT_EQ(SubscriptionPlacement::Placement, SubscriptionButtonPlacement::special_content);
        EXPECT_EQ(SubscriptionPlacement::SubPlacement, "ZeruZev Tab");
        SubscriptionRoot::Open(ContentTabType::None);
        RunFrames(1);  // the page may have stepped aside, and hears nothing then
    }
}

TEST_F(WebTab, CommandsReachThePageAsTheyAre) {
    Open();
    ASSERT_TRUE(RunUntilLoaded());
    browser.ExecuteJS("onGameEvent = text => sendToGame('got ' + text)");
    const ZeruZevCommand command{
        .command = R"('); sendToGame('broken out'); (')",
        .arguments = {{{"quotes", R"(it's "so" \' \\)"}, {"lines", "one\ntwo\r\nthree\xe2\x80\xa8"}}}};
    ZeruZevNativeController::SendCommand(command);
    EXPECT_TRUE(RunUntilEvent("heard got " + command.ToJson()));
    EXPECT_THAT(events, testing::Not(testing::Contains("heard broken out")));
    const auto back = ZeruZevCommand::FromJson(command.ToJson());
    EXPECT_EQ(back->command, command.command);
    EXPECT_EQ(back->GetArgument("lines", ""), command.GetArgument("lines", ""));
    EXPECT_EQ(back->GetArgument("none", "fallback"), "fallback");
}

TEST_F(WebTab, GivesWayToEveryPopup) {
    Open();
    ASSERT_TRUE(RunUntilLoaded());
    EXPECT_TRUE(IsPageThere());
    LoadingPopup::Open();
    EXPECT_FALSE(IsPageThere());
    BlockerPopup::Open();
    LoadingPopup::InstantDisable();
    EXPECT_FALSE(IsPageThere()) << "the other one is still up";
    BlockerPopup::Disable();
    EXPECT_TRUE(IsPageThere());

    LoadingPopup::Open();
    web->SetActive(false);
    LoadingPopup::InstantDisable();
    EXPECT_FALSE(IsPageThere()) << "the tab was left meanwhile";
    LoadingPopup::Open();
    web->SetActive(true);
    EXPECT_FALSE(IsPageThere()) << "the popup was there first";
    LoadingPopup::InstantDisable();
    EXPECT_TRUE(IsPageThere());
}

TEST_F(WebTab, GivesWayWhileAnotherTabIsWaitedForAndToItsApology) {
    Open();
    ASSERT_TRUE(RunUntilLoaded());
    SubscriptionRoot::Open(ContentTabType::Games);
    RunFor(1);
    EXPECT_FALSE(IsPageThere());
    RunFor(7);
    ASSERT_TRUE(Find("TabUnavailableButton"));
    EXPECT_FALSE(IsPageThere());
    Tap(engine::vec2(Find("TabUnavailableButton")->Position()));
    RunFor(1);
    EXPECT_TRUE(IsPageThere());
}

TEST_F(WebTab, PlaysAFilmInEachCardAndIsSilentForWhoeverLeaves) {
    Open();
    ASSERT_TRUE(RunUntilLoaded());
    EXPECT_TRUE(engine::AudioListener::IsPaused()) << "the game makes room for the films";
    browser.ExecuteJS(
        "for (const film of films) {"
        "    film.muted = film.loop = true;"
        "    film.onplaying = () => sendToGame('plays');"
        "    film.onpause = () => sendToGame('rests');"
        "}"
        "sendToGame(films.length + ' of ' + document.querySelectorAll('article').length)");
    ASSERT_TRUE(RunUntilEvent("heard 2 of 2"));
    const std::pair<const char*, std::function<void(bool)>> ways[] = {
        {"films[0]", [](bool goes) { engine::Frame::Pause(goes); }},
        {"films[1]", [this](bool goes) { web->SetActive(!goes); }},
    };
    for (const auto& [film, leave] : ways) {
        events.clear();
        browser.ExecuteJS(std::string(film) + ".parentElement.click()");
        ASSERT_TRUE(RunUntilEvent("heard plays"));
        leave(true);
        EXPECT_TRUE(RunUntilEvent("heard rests")) << film;
        leave(false);
    }
    web->SetActive(false);
    EXPECT_FALSE(engine::AudioListener::IsPaused());
}

TEST_F(WebTab, ItsBrowserGoesWithTheClubAndComesBack) {
    for (int visit = 0; visit < 2; ++visit) {
        events.clear();
        visit == 0 ? Open() : web->SetActive(true);
        ASSERT_TRUE(RunUntilLoaded());
        web->SetActive(false);
        EXPECT_EQ(CountBrowsers(), 1) << "another tab of the club is shown";
        SubscriptionRoot::OnClosed();
        EXPECT_TRUE(RunUntil([] { return CountBrowsers() == 0; }));
    }
}

TEST_F(WebTab, SaysWhenThereIsNoPageAndTriesAgain) {
    Settings::Replace("network", "off");
    Open();
    EXPECT_TRUE(SaysSorry());
    EXPECT_FALSE(IsPageThere());

    Settings::Replace("network", "on");
    publisher.Plan("/pages", "wrong", {{"times", "1"}});
    TryAgain();
    EXPECT_FALSE(SaysSorry());
    EXPECT_TRUE(RunUntil(&SaysSorry)) << "the site is out of order";

    TryAgain();
    ASSERT_TRUE(RunUntilLoaded());
    EXPECT_TRUE(IsPageThere() && !SaysSorry());

    KillBrowser();
    EXPECT_TRUE(RunUntil(&SaysSorry)) << "the browser has died";
    events.clear();
    TryAgain();
    ASSERT_TRUE(RunUntilLoaded());

    web->SetActive(false);
    KillBrowser();
    EXPECT_TRUE(RunUntil([this] { return events.back().starts_with("failed"); }));
    events.clear();
    web->SetActive(true);
    ASSERT_TRUE(RunUntilLoaded()) << "it died while another tab was shown";

    browser.ExecuteJS("while (true) {}");
    EXPECT_TRUE(RunUntil(&SaysSorry)) << "the page hangs";
    events.clear();
    TryAgain();
    ASSERT_TRUE(RunUntilLoaded());
    EXPECT_TRUE(IsPageThere() && !SaysSorry());
}

TEST_F(WebTab, ShowsAPageThatComesLate) {
    publisher.Plan("/pages", "late", {{"seconds", "2"}});
    Open();
    EXPECT_FALSE(SaysSorry());
    RunFor(15.5);  // of the game's time
    EXPECT_TRUE(SaysSorry());
    EXPECT_TRUE(RunUntilLoaded());
    EXPECT_TRUE(IsPageThere() && !SaysSorry());
}

TEST_F(WebTab, PlaysAFilmThatIsTappedOnceItsSilentServerIsBack) {
    publisher.Plan("/catalogue/films", "never");
    Open();
    ASSERT_TRUE(RunUntilLoaded());
    publisher.Plan("/catalogue/films", "late", {{"seconds", "4"}});  // back, but slow
    browser.ExecuteJS(
        "films[0].onplaying = () => sendToGame('playing'); setInterval(() => films[0].click(), 2000)");
    EXPECT_TRUE(RunUntilEvent("heard playing"));
}

TEST(PageAddress, TellsThePageOfTheAppAndItsInstall) {
    Settings::Replace("club_site_url", "https://site.example/");
    ConfigHand::own.app_id = "77";
    ConfigHand::own.info.reset();
    engine::Window::Resize({2340, 1080});
    ScreenShape::UpdateOrientationPlacement();
    EXPECT_EQ(PageAddress({}), "https://site.example/android?app_id=77&orientation=landscape");

    engine::Window::Resize({1080, 2340});
    ScreenShape::UpdateOrientationPlacement();
    ConfigHand::own.info = AppConfigInfo{.country = "LT"};
    QuilPulsePackage::QuilPulseEvent event{.installTimeStamp = "2025-04-29T08:05:03",
                                           .userID = -9223372036854775807,
                                           .sessionNumber = "3",
                                           .appVersionCode = 12,
                                           .installSourceMedium = "",
                                           .deviceID = "a-b_c.d~e/f:g"};
    const std::string plain =
        "https://site.example/android?app_id=77&country=LT&orientation=portrait&userID=-9223372036854775807"
        "&installTimeStamp=2025-04-29T08:05:03&sessionNumber=3&appVersionCode=12";
    EXPECT_EQ(PageAddress(event), plain + "&deviceID=a-b_c.d~e/f:g");

    event.installSourceName = "spring & sun/é";
    event.abTestId = 4;
    event.abTestVariantId = 0;
    event.deviceID = "1&x=2#3%4+5 6\n7";
    event.eventParameters = {{{"none", {}}, {"a", "b"}, {"c", "d&e"}}};
    EXPECT_EQ(PageAddress(event),
              plain +
                  "&installSourceName=spring+%26+sun%2F%C3%A9&abTestId=4&abTestVariantId=0"
                  "&deviceID=1%26x=2%233%254%2B5%206%0A7"
                  R"(&eventParameters={"a":"b","c":"d%26e"})");
}

}
