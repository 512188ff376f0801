#include "quillory/base/browser/QuilInAppBrowser.h"

#include "engine/ui/Image.h"
#include "quillory/browser/BrowserStage.h"

using namespace Quillory;
using engine::SceneObject;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

class InAppBrowser : public BrowserStage {
protected:
    static bool ShowsPage() {
        const SceneObject* page = Find("Page");
        return page && page->Get<engine::RawImage>().GetTexture();
    }
};

}

TEST_F(InAppBrowser, ShowsAPageThatSpeaksWithTheGameAndClosesByItsButton) {
    browser.OpenURL(address + "/second");
    EXPECT_TRUE(browser.IsInAppBrowserOpened());
    ASSERT_TRUE(RunUntilEvent("finished " + address + "/second"));
    EXPECT_THAT(events, ElementsAre("started " + address + "/second", "answered " + address + "/second 200",
                                    "finished " + address + "/second"));
    ASSERT_TRUE(RunUntil(&ShowsPage));

    browser.ExecuteJS("sendToGame('1 + 1 = ' + (1 + 1))");
    EXPECT_TRUE(RunUntilEvent("heard 1 + 1 = 2"));
    Tap(engine::Middle);
    EXPECT_TRUE(RunUntilEvent("heard tapped"));

    Tap(engine::vec2(Find("BrowserCloseButton")->Position()));
    EXPECT_FALSE(browser.IsInAppBrowserOpened());
    EXPECT_TRUE(RunUntilEvent("closed"));
    EXPECT_TRUE(RunUntilQuiet());
    EXPECT_FALSE(Find("Browser"));
    EXPECT_THAT(engine::Files::List(engine::DataFolder::Get() / "native/browser"), IsEmpty());
}

TEST_F(InAppBrowser, APageLeadsAwayOnlyWhereItMay) {
    browser.OpenURL(address + "/first");
    ASSERT_TRUE(RunUntilEvent("heard hello from the first"));
    ASSERT_TRUE(RunUntilQuiet());
    Tap(engine::Middle);
    browser.ExecuteJS("location = '/second'; setTimeout(() => sendToGame('still here'), 300)");
    ASSERT_TRUE(RunUntilEvent("heard still here"));
    EXPECT_THAT(events, testing::Not(Contains("started " + address + "/second")));

    browser.SetDisplayOptions({.navigation_enabled = true});
    browser.ExecuteJS("location = 'file:///etc/hostname'");
    Tap(engine::Middle);
    EXPECT_TRUE(RunUntilEvent("finished " + address + "/second"));
    EXPECT_THAT(events, testing::Not(Contains(StartsWith("started file"))));
}

TEST_F(InAppBrowser, SaysWhyAPageDoesNotCome) {
    browser.OpenURL("http://127.0.0.1:65535/");
    EXPECT_TRUE(RunUntilEvent("failed http://127.0.0.1:65535/ net::ERR_CONNECTION_REFUSED"));
    browser.OpenURL(address + "/missing");
    EXPECT_TRUE(RunUntilEvent("answered " + address + "/missing 404"));
    browser.LoadHTML("<script>sendToGame(document.title)</script><title>Own</title>");
    EXPECT_TRUE(RunUntilEvent("finished about:blank"));
}

TEST_F(InAppBrowser, IsNeverBlank) {
    server.Get("/late", [](const auto&, httplib::Response& response) {
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
        response.set_content("Here it is", "text/plain");
    });
    engine::Window::Resize({1080, 2340});
    browser.OpenURL(address + "/late");
    RunFrames(2);
    EXPECT_TRUE(Find("Circles"));
    const auto corners = Find("BrowserCloseButton")->WorldCorners();
    EXPECT_LT(corners[2].x - corners[0].x, 150) << "the page lies below it";
    ASSERT_TRUE(RunUntil(&ShowsPage));
    RunFrames(1);
    EXPECT_FALSE(Find("Circles"));

    for (const std::string& missing : {std::string("http://127.0.0.1:65535/"), address + "/missing"}) {
        browser.OpenURL(missing);
        EXPECT_TRUE(RunUntil([] { return Find("BrowserRetryButton") != nullptr; })) << missing;
    }
    AddPage("/missing", "It has come back");
    Tap(engine::vec2(Find("BrowserRetryButton")->Position()));
    EXPECT_TRUE(RunUntil(&ShowsPage));
    EXPECT_FALSE(Find("BrowserRetryButton"));
}

TEST_F(InAppBrowser, APageThatIsTouchedWhileThePhoneIsTurnedFillsTheScreen) {
    browser.OpenURL(address + "/second");
    ASSERT_TRUE(RunUntil(&ShowsPage));
    for (int pause = 0; pause < 100; pause += 10) {
        Tap(engine::vec2(engine::Screen::Size()) / 2.0f);
        std::this_thread::sleep_for(std::chrono::milliseconds(pause));
        const engine::ivec2 screen = engine::Screen::Size();
        engine::Window::Resize({screen.y, screen.x});
        RunFrames(1);
        ASSERT_TRUE(RunUntilQuiet());
        RunFrames(2);
        const engine::ivec2 picture = Find("Page")->Get<engine::RawImage>().GetTexture()->Size();
        EXPECT_EQ(picture.x < picture.y, screen.y < screen.x) << "after " << pause << " ms";
    }
}

TEST_F(InAppBrowser, WithoutABrowserItSaysSoAndTriesAgain) {
    const std::string installed = engine::Settings::Text("browser");
    engine::Settings::Replace("browser", "no-such-browser");
    browser.OpenURL(address + "/first");
    EXPECT_TRUE(RunUntilEvent("failed " + address + "/first net::ERR_FAILED"));
    ASSERT_TRUE(RunUntil([] { return Find("BrowserRetryButton") != nullptr; }));

    engine::Settings::Replace("browser", installed);
    Tap(engine::vec2(Find("BrowserRetryButton")->Position()));
    EXPECT_TRUE(RunUntilEvent("finished " + address + "/first"));
}
