#pragma once
#include <atomic>
#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/drawing/Picture.h"
#include "engine/input/Keyboard.h"
#include "engine/time/BackgroundWork.h"
#include "quillory/base/browser/plugin/BrowserProcess.h"

namespace BrowserPlugin {

/// What a page may do.
struct PageRules {
    /// Lead away from what was opened.
    bool canNavigate = false;
    /// But only to pages of the same host.
    bool staysOnHost = false;
    /// Let its reader fill in forms.
    bool hasInput = false;
};

/// Hears what becomes of pages, on the browser's thread.
class PageListener {
public:
    virtual ~PageListener() = default;
    virtual void OnStarted(const std::string& url) = 0;
    virtual void OnAnswered(const std::string& url, int status) = 0;
    virtual void OnFinished(const std::string& url) = 0;
    /// With an error such as "net::ERR_NAME_NOT_RESOLVED".
    virtual void OnFailed(const std::string& url, const std::string& error) = 0;
    /// The page's script called `sendToGame(text)`.
    virtual void OnMessage(const std::string& text) = 0;
};

/// One page of a browser, which outlives it like its listener. Main thread; places are pixels from the upper
/// left of the page.
class WebPage : public BrowserProcess::Listener, public std::enable_shared_from_this<WebPage> {
public:
    /// `pixelsPerUnit` is that of the browser.
    static std::shared_ptr<WebPage> Open(BrowserProcess& browser, float pixelsPerUnit,
                                         PageListener& listener);
    void Close();

    void Load(std::string url);
    void LoadHtml(std::string html);
    void Execute(std::string script);
    void ClearCache();
    /// Stops its films and sounds, also those of other sites inside it, until its reader plays them again.
    void Hush();
    void SetRules(PageRules rules);
    /// A picture in that size follows, even if it is the old one.
    void SetSize(engine::ivec2 pixels);

    struct Finger {
        int number = 0;
        engine::vec2 place{0};
    };
    /// The fingers that are on the page now. Those of before that are missing have left, or were `cancelled`.
    void Touch(std::span<const Finger> fingers, bool cancelled = false);
    void TurnWheel(engine::vec2 place, engine::vec2 pixels);
    void Press(const engine::KeyPress& press);
    void Type(std::string text);

    /// To be called while the page is shown: one that has not answered for long is lost.
    void FeelPulse();

    /// The page as it looks now, if that has changed since the last call.
    std::optional<engine::Picture> TakePicture();
    /// The reader is filling in a field.
    bool IsTyping() const { return isTyping; }
    /// There is no browser, or it or the page has ended before its time.
    bool IsLost() const { return isLost; }
    /// What was asked for does not come: the page is lost, or its server is or refuses.
    bool HasFailed() const { return isLost || hasFailed || isRefused; }

private:
    WebPage(BrowserProcess& browser, float pixelsPerUnit, PageListener& listener)
        : browser(browser), pixelsPerUnit(pixelsPerUnit), listener(listener) {}

    /// Runs on the browser's thread once the page is there.
    void Do(std::function<void()> work);

    // --- on the browser's thread
    void WhenThere(std::function<void()> work);
    void Send(std::string_view method, engine::Json parameters = {}, BrowserProcess::Answer answer = {});
    void Make();
    void SetUp();
    void BeReady();
    void AllowInput(bool isAllowed);
    void StartLoading(const std::string& newUrl, std::shared_ptr<engine::WorkUnderWay> work);
    void Begin(const std::string& newUrl);
    void Fail(const std::string& error);
    void Break(const std::string& how);

    void OnEvent(const std::string& ofSession, std::string_view name, const engine::Json& values) override;
    void OnLost(const std::string& reason) override;
    void OnPicture(const engine::Json& values);
    void TakeOver(const std::string& data, std::int64_t number);
    void ShowStill(std::shared_ptr<engine::WorkUnderWay> work);
    void DoBetweenStills();
    void OnNavigation(const engine::Json& values);
    bool MayLeadTo(const std::string& newUrl) const;
    struct InnerFrame {
        std::string request;
        std::string host;
    };
    bool MayShow(InnerFrame& inner, const std::string& newRequest, const std::string& newUrl) const;
    void OnNothingNew();
    void OnPainted();
    void OnLoaded();

    BrowserProcess& browser;
    const float pixelsPerUnit;
    PageListener& listener;
    std::size_t fingerCount = 0;
    std::atomic<bool> isTyping = false;
    std::atomic<bool> isLost = false;
    std::atomic<bool> hasFailed = false;
    std::atomic<bool> isRefused = false;
    // Whether it still answers.
    std::atomic<bool> isAsked = false;
    std::atomic<std::chrono::steady_clock::time_point> lastQuestion{};
    std::mutex mutex;
    std::optional<engine::Picture> picture;
    std::int64_t pictureNumber = 0;
    /// Moving pictures that the browser waits to hear of. After a few it sends no others.
    int unheardPictures = 0;

    // The browser's thread's own.
    std::string session;
    bool isReady = false;
    /// The page itself, among the frames inside it.
    std::string frame;
    /// By their names: the first document of each, and where it came from.
    std::map<std::string, InnerFrame> innerFrames;
    /// In which the page's own scripts run.
    std::int64_t script = 0;
    std::vector<std::function<void()>> waiting;
    PageRules rules;
    /// What still has to be done, with the size that was asked for last.
    std::function<void()> hush;
    std::function<void()> resize;
    int stillsUnderWay = 0;
    /// The next page is one that the game asked for.
    bool isExpected = false;
    std::string expectedRequest;
    /// Of the document that is loading or was loaded last.
    std::string request;
    std::string url;
    /// Where the page that the game asked for came from.
    std::string host;
    /// The document has taken the place of the one before.
    bool isThere = false;
    /// Pictures may still show the page before the one that the game asked for, or nothing.
    bool isOutdated = true;
    /// Follows as soon as an empty page is there.
    std::optional<std::string> html;
    /// From the order to load a page until it is seen.
    std::shared_ptr<engine::WorkUnderWay> loading;
};

}
