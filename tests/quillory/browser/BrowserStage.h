#pragma once
#include <gmock/gmock.h>
#include <httplib.h>
#include <unistd.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/Settings.h"
#include "engine/time/BackgroundWork.h"
#include "engine/ui/UiStage.h"
#include "quillory/base/browser/QuilInAppBrowser.h"

namespace Quillory {

/// The in-app browser with its real browser behind it and a little site to visit.
class BrowserStage : public engine::UiStage {
protected:
    BrowserStage() {
        setenv("no_proxy", "*", 1);
        engine::Settings::Replace("network", "on");
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        server.set_keep_alive_max_count(1);
        AddPage("/first",
                "<a href=/second style='position:fixed;inset:0;background:#1e64c8'></a>"
                "<script>sendToGame('hello from the first')</script>");
        AddPage("/second",
                "<button onclick=\"sendToGame('tapped')\" style='position:fixed;inset:0'></button>");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));

        const auto note = [this](const char* what) {
            return [this, what](const std::string& text) { events.push_back(what + text); };
        };
        const auto noteBoth = [this](const char* what) {
            return [this, what](const std::string& url, const std::string& text) {
                events.push_back(what + url + " " + text);
            };
        };
        browser.BrowserStartedLoadingEvent.Add(&root, note("started "));
        browser.BrowserFinishedLoadingEvent.Add(&root, note("finished "));
        browser.BrowserJSCallbackEvent.Add(&root, note("heard "));
        browser.BrowserHttpResponseEvent.Add(&root, noteBoth("answered "));
        browser.BrowserFinishedLoadingWithErrorEvent.Add(&root, noteBoth("failed "));
        browser.BrowserClosedEvent.Add(&root, [this] { events.emplace_back("closed"); });
    }
    ~BrowserStage() override {
        server.stop();
        thread.join();
    }

    /// A browser locks its pages up, for everyone but root. Some containers let nobody do that.
    void SetUp() override {
        const std::string look = engine::Settings::Text("browser") + " --dump-dom about:blank";
        if (geteuid() != 0 && std::system((look + " >/dev/null 2>&1").c_str()) != 0)
            GTEST_SKIP() << "No browser can run here: \"" << look << "\" says why";
    }

    void AddPage(const char* path, std::string text) {
        server.Get(path, [text = std::move(text)](const auto&, httplib::Response& response) {
            response.set_content("<!doctype html><meta name=viewport content='width=device-width'>" + text,
                                 "text/html");
        });
    }

    /// At the pace of the browser. False when it has not come within half a minute.
    template <class Condition>
    static bool RunUntil(Condition condition) {
        for (int frame = 0; frame < 30 * 60; ++frame) {
            if (condition()) return true;
            RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(16));
        }
        return false;
    }
    testing::AssertionResult RunUntilEvent(const std::string& event) {
        if (RunUntil([&] { return std::ranges::find(events, event) != events.end(); }))
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << "only these came: " << testing::PrintToString(events);
    }
    /// Until pages have been loaded and seen, and browsers that are not needed have ended.
    static bool RunUntilQuiet() {
        return RunUntil([] { return !engine::IsWorkUnderWay(); });
    }
    static engine::SceneObject* Find(const char* name) { return engine::Scenes::FindObject(name); }

    /// What the plug-in was asked, line by line.
    static std::string Calls() {
        const auto log = engine::DataFolder::Get() / "native/com.quillory.inappbrowser.game.GameBridge.log";
        return engine::Files::Read(log).value_or("");
    }

    httplib::Server server;
    std::string address;
    std::thread thread;
    IABrowser::QuilInAppBrowser& browser = IABrowser::QuilInAppBrowser::instance();
    std::vector<std::string> events;
};

}
