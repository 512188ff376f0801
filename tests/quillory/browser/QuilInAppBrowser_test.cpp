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

    browser.ExecuteJS("sendToGame('x'.repeat(2e6)); sendToGame('1 + 1 = ' + (1 + 1))");
    EXPECT_TRUE(RunUntilEvent("heard 1 + 1 = 2"));
    EXPECT_EQ(events.size(), 4) << "what would fill the memory is not heard";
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

    server.Get("/file", [](const auto&, httplib::Response& response) {
        response.set_header("Content-Disposition", "attachment");
        response.set_content("for later", "text/plain");
    });
    browser.OpenURL(address + "/file");
    EXPECT_TRUE(RunUntilEvent("failed " + address + "/file net::ERR_ABORTED"));
    browser.OpenURL(address + "/second", {{.navigation_enabled = true}});
    EXPECT_TRUE(RunUntilEvent("finished " + address + "/second"));
    browser.ExecuteJS("location = '/file'");
    EXPECT_TRUE(RunUntilEvent("finished " + address + "/file"))
        << "the page stays, and nobody waits for another";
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

TEST_F(InAppBrowser, AnEmbeddedPageStaysOnItsHostWhateverItTries) {
    httplib::Server other;
    const std::string elsewhere = "http://127.0.0.1:" + std::to_string(other.bind_to_any_port("127.0.0.1"));
    std::mutex mutex;
    std::vector<std::string> visits;
    other.Get("/.*", [&](const httplib::Request& request, httplib::Response& response) {
        const std::lock_guard lock(mutex);
        visits.push_back(request.path);
        response.set_content(
            "<script>onmessage = event => location = event.data;"
            "parent.postMessage('there', '*'); sendToGame('from a frame')</script>",
            "text/html");
    });
    std::thread serving([&] { other.listen_after_bind(); });
    server.Get("/sent-on", [&](const auto&, httplib::Response& response) {
        response.set_redirect(elsewhere + "/redirected");
    });

    browser.Show(0, 0, 0, 0);
    for (int time = 0; time < 2; ++time) {
        events.clear();
        browser.OpenSubviewUrl(address + "/second#part");
        EXPECT_TRUE(RunUntil([&] { return !events.empty() && events.back().starts_with("finished"); }));
    }
    // `add` puts something into the page.
    for (const std::string way : {
             "location = to + 'location'",
             "location = '/sent-on'",
             "open(to + 'window')",
             "add(`<a href=${to}link>`).click()",
             "add(`<a target=_blank href=${to}link-to-a-window>`).click()",
             "add('<base target=_blank>'); add(`<a href=${to}base>`).click()",
             "const root = add('<p>').attachShadow({mode: 'open'});"
             "root.innerHTML = `<a target=_blank href=${to}shadow>`; root.firstChild.click()",
             "add(`<form method=post action=${to}form><button>`).firstChild.click()",
             "add(`<form action=${to}form-to-a-window><button formtarget=_blank>`).firstChild.click()",
             "add(`<form target=_blank action=${to}submit>`).submit()",
             "const link = document.createElement('a');"
             "link.target = '_blank'; link.href = to + 'loose-link'; link.click()",
             "add(`<a href=${to}click-with-a-key>`).dispatchEvent(new MouseEvent('click', {ctrlKey: true}))",
             "add(`<meta http-equiv=refresh content='0;url=${to}refresh'>`)",
             "location = `javascript:location='${to}javascript'`",
             "location = `data:text/html,<script>location='${to}data'</script>`",
             "add(`<iframe srcdoc=\"<script>top.location='${to}top'</script>\">`)",
             "onmessage = event => event.source.postMessage("
             "to.replace('127.0.0.1', 'localhost') + 'frame-leads-on', '*');"
             "add(`<iframe src=${to}frame>`)",
             "location = URL.createObjectURL(new Blob([`<script>location='${to}blob'</script>`],"
             " {type: 'text/html'}))",
         }) {
        SCOPED_TRACE(way);
        events.clear();
        browser.ExecuteJS("{ const to = '" + elsewhere +
                          "/'; const add = html => { document.body.insertAdjacentHTML('beforeend', html);"
                          " return document.body.lastElementChild }; " +
                          way + " } setTimeout(() => sendToGame('still here'), 200)");
        if (!way.ends_with("'text/html'}))")) EXPECT_TRUE(RunUntilEvent("heard still here"));
        RunUntil([frames = 0]() mutable { return ++frames > 10; });
        EXPECT_THAT(events, testing::Not(Contains(testing::HasSubstr(elsewhere))));
        EXPECT_THAT(events, testing::Not(Contains("heard from a frame")));
    }
    other.stop();
    serving.join();
    EXPECT_THAT(visits, ElementsAre("/frame"));
}
