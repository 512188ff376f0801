#include "engine/drawing/Screen.h"
#include "engine/files/Content.h"
#include "engine/native/Native.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Threads.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/browser/plugin/BrowserScreen.h"
#include "quillory/base/browser/QuilInAppBrowserAndroid.h"

using engine::NativeObject;

namespace BrowserPlugin {

namespace {

struct DisplayOptions : NativeObject {
    DisplayOptions() {
        Field("navigation_enabled", rules.canNavigate);
        Field("input_html_tags_enabled", rules.hasInput);
    }
    PageRules rules;
};

/// Passes on what becomes of pages.
class Delegate : public PageListener {
public:
    void Set(std::shared_ptr<NativeObject> newListener) { listener = std::move(newListener); }

    void OnStarted(const std::string& url) override { Call("onBrowserStartedLoading", url); }
    void OnAnswered(const std::string& url, int status) override {
        Call("onBrowserHttpResponse", url, std::to_string(status));
    }
    void OnFinished(const std::string& url) override { Call("onBrowserFinishedLoading", url); }
    void OnFailed(const std::string& url, const std::string& error) override {
        Call("onBrowserFinishedLoadingWithError", url, error);
    }
    void OnMessage(const std::string& text) override { Call("onBrowserJSCallback", text); }
    void OnClosed() { Call("onBrowserClosed"); }

private:
    template <class... Args>
    void Call(const char* method, const Args&... args) {
        if (listener) listener->Call(method, args...);
    }
    std::shared_ptr<NativeObject> listener;
};

/// Files of the app have another address on a desktop.
std::string WithPackagedPath(const std::string& url) {
    constexpr std::string_view packaged = "file:///android_asset/";
    if (!url.starts_with(packaged)) return url;
    return "file://" + engine::AssetsFolder().native() + "/" + url.substr(packaged.size());
}

/// Stands for the plug-in on a desktop: shows pages with a browser of the system, which starts with the first
/// page and ends with the last. Called on the main thread.
class GameBridge : public NativeObject {
public:
    GameBridge() {
        Method("setDelegate", [this](Object proxy) { delegate.Set(std::move(proxy)); });
        Method("setActivity", [](Object /*activity*/) {});
        AddBrowser();
        AddSubview();
    }

private:
    using Object = std::shared_ptr<NativeObject>;
    using Options = std::shared_ptr<DisplayOptions>;

    void AddBrowser() {
        Method("openURL", [this](std::string url, Options options) {
            OpenBrowser([url = WithPackagedPath(url)](WebPage& page) { page.Load(url); }, options->rules);
        });
        Method("loadHTML", [this](std::string html, Options options) {
            OpenBrowser([html](WebPage& page) { page.LoadHtml(html); }, options->rules);
        });
        Method("closeBrowser", [this] { CloseBrowser(); });
        Method("isInAppBrowserOpened", [this] { return static_cast<bool>(screen); });
        Method("setDisplayOptions", [this](Options options) {
            if (full) full->SetRules(options->rules);
        });
        Method("executeJS", [this](std::string script) {
            if (const auto& page = full ? full : part) page->Execute(script);
        });
        Method("clearCache", [this] {
            if (const auto& page = full ? full : part) page->ClearCache();
        });
    }

    void AddSubview() {
        Method("showSubview", [this](int top, int bottom, int left, int right) {
            if (!subview) MakeSubview();
            subview->Object().SetActive(true);
            PlaceSubview(top, bottom, left, right);
        });
        Method("resizeSubview", [this](int top, int bottom, int left, int right) {
            if (subview) PlaceSubview(top, bottom, left, right);
        });
        Method("loadSubviewUrl", [this](std::string url) {
            if (url == "about:blank") return EmptySubview();
            PagePart().Load(WithPackagedPath(url));
        });
        Method("loadSubviewHtml", [this](std::string html) { PagePart().LoadHtml(html); });
        Method("hideSubview", [this](bool clearsCache) {
            if (subview) subview->Object().SetActive(false);
            if (part && clearsCache) part->ClearCache();
        });
    }

    std::shared_ptr<WebPage> OpenPage() {
        if (!browser) {
            // What pages expect on the shorter side of a phone, and of a tablet with its squarer screen.
            const auto [shorter, longer] = std::minmax({engine::Screen::Size().x, engine::Screen::Size().y});
            const float units = longer > shorter * 3 / 2 ? 360 : 600;
            pixelsPerUnit = std::max(1.0f, static_cast<float>(shorter) / units);
            browser = std::make_unique<BrowserProcess>(pixelsPerUnit);
        }
        return WebPage::Open(*browser, pixelsPerUnit, delegate);
    }

    /// Nobody shows it any more.
    void ClosePage(std::shared_ptr<WebPage>& page) {
        if (page) page->Close();
        page = nullptr;
        // The browser's end takes a while.
        if (!full && !part && browser)
            engine::RunInBackground([ended = std::shared_ptr<BrowserProcess>(std::move(browser))] {});
    }

    /// Makes sure that there is a page. One that has failed is not used again, so nothing of it is seen.
    void Renew(std::shared_ptr<WebPage>& page) {
        if (page && page->IsLost()) ClosePage(page);
        if (page && !page->HasFailed()) return;
        if (const auto failed = std::exchange(page, OpenPage())) failed->Close();
    }

    void OpenBrowser(std::function<void(WebPage&)> newLoad, PageRules newRules) {
        load = std::move(newLoad);
        rules = newRules;
        if (!screen) {
            screen = BrowserScreen::Open();
            screen->OnClose.Add(engine::Forever, [this] { CloseBrowser(); });
            screen->OnRetry.Add(engine::Forever, [this] { LoadAgain(); });
            screen->Panel().OnGameEnds.Add(engine::Forever, [this] { End(); });
        }
        LoadAgain();
    }

    void LoadAgain() {
        Renew(full);
        screen->Show(full);
        full->SetRules(rules);
        load(*full);
    }

    void CloseBrowser() {
        if (!screen) return;
        screen->Show(nullptr);
        screen->Object().Destroy();
        screen = nullptr;
        ClosePage(full);
        engine::RunInBackground([this] { delegate.OnClosed(); });
    }

    WebPage& PagePart() {
        Renew(part);
        // The page is the app's own view, so it may do as it likes at home.
        part->SetRules({.canNavigate = true, .staysOnHost = true, .hasInput = true});
        if (subview) subview->Show(part);
        return *part;
    }

    /// An empty page needs no browser.
    void EmptySubview() {
        if (subview) subview->Show(nullptr);
        ClosePage(part);
    }

    void MakeSubview() {
        constexpr int BelowTheBrowser = 1400;
        engine::SceneObject& canvas = engine::SceneObject::Create("Subview");
        canvas.Add<engine::Canvas>().SetOrder(BelowTheBrowser);
        canvas.SetPersistent();
        subview = engine::SceneObject::Create("Page", &canvas).Add<PagePanel>();
        subview->Show(part);
        subview->OnGameEnds.Add(engine::Forever, [this] { End(); });
    }

    void PlaceSubview(int top, int bottom, int left, int right) {
        const engine::vec2 margins(left + right, top + bottom);
        subview->Object().SetPlacement({.anchorMin = engine::vec2(0),
                                        .anchorMax = engine::vec2(1),
                                        .anchoredPosition = engine::vec2(left - right, bottom - top) * 0.5f,
                                        .sizeDelta = -margins});
    }

    void End() {
        if (screen) screen->Show(nullptr);
        ClosePage(full);
        EmptySubview();
    }

    Delegate delegate;
    std::unique_ptr<BrowserProcess> browser;
    float pixelsPerUnit = 1;

    engine::Ref<BrowserScreen> screen;
    std::shared_ptr<WebPage> full;
    std::function<void(WebPage&)> load;
    PageRules rules;

    engine::Ref<PagePanel> subview;
    std::shared_ptr<WebPage> part;
};

const engine::RegisteredNative<DisplayOptions> registeredOptions{
    "com.quillory.inappbrowser.data.DisplayOptions"};
const engine::RegisteredNative<GameBridge> registered{
    Quillory::IABrowser::QuilInAppBrowserAndroid::ANDROID_BRIDGE_CLASS};

}

}
