/*
 * Drives one browser page through commands and events of the DevTools protocol and keeps its
 * latest picture for the game to take. Open makes the page and sets it up; work handed to Do
 * before that is finished waits until BeReady runs it. A load of a web address goes from
 * StartLoading through OnNavigation, Begin and OnLoaded to ShowStill, and until its still picture
 * is there `isOutdated` keeps older pictures away. The game's calls are posted to the browser,
 * while pictures go back to the game under a mutex. Once the page is lost, waiting and later work
 * is dropped.
 */
#include "quillory/base/browser/plugin/WebPage.h"

#include "engine/files/Crypto.h"
#include "engine/log/Log.h"
#include "engine/text/Uri.h"

using engine::Json;
using engine::vec2;

namespace BrowserPlugin {

namespace {

// Scripts in the page see both as global functions, and a call of one arrives in OnEvent as
// `Runtime.bindingCalled`.
constexpr const char* MessageBinding = "sendToGame";
constexpr const char* TypingBinding = "tellGameOfTyping";
/// In bytes. Whoever hears a longer one would read it into a phone's whole memory.
constexpr std::size_t LongestMessage = 1 << 20;

/// There is one page: a link or form that would open another opens in its place. Other ways to one lead
/// nowhere.
constexpr const char* PageScript = R"((() => {
    addEventListener('click', event => {
        const link = event.composedPath().find(element => element.matches?.('a'));
        link?.setAttribute('target', '_self');
        if (!link?.hasAttribute('href') || !(event.ctrlKey || event.metaKey || event.shiftKey)) return;
        const address = link.getAttribute('href');
        link.removeAttribute('href');  // some clicks can't be prevented
        setTimeout(() => link.setAttribute('href', address));
    }, true);
    addEventListener('submit', event => {
        event.target.setAttribute('target', '_self');
        event.submitter?.removeAttribute('formtarget');
    }, true);
    window.open = address => { if (address) location.href = address; return null; };
    const noField = ['button', 'checkbox', 'color', 'file', 'image', 'radio', 'range', 'reset', 'submit'];
    const isField = element => element.isContentEditable || element.matches?.('textarea, select') ||
        (element.matches?.('input') && !noField.includes(element.type));
    addEventListener('focusin', event => tellGameOfTyping(String(!!isField(event.target))));
    addEventListener('focusout', () => tellGameOfTyping('false'));
})();)";

// Each call puts a new sheet in place of the one before, so an empty sheet is enough to allow
// input again.
std::string InputScript(bool isAllowed) {
    return std::string(
               "(isAllowed => { const sheet = new CSSStyleSheet();"
               "if (!isAllowed) sheet.replaceSync("
               "':is(input, textarea, select, [contenteditable]) { pointer-events: none }');"
               "document.adoptedStyleSheets = [sheet]; })(") +
           (isAllowed ? "true" : "false") + ")";
}

struct KnownKey {
    engine::Key key;
    const char* name;
    int code;
};
// Press drops keys that are not listed here. Written text does not need them, since it goes
// through Type.
constexpr KnownKey knownKeys[] = {
    {engine::Key::Enter, "Enter", 13},        {engine::Key::Tab, "Tab", 9},
    {engine::Key::Backspace, "Backspace", 8}, {engine::Key::Delete, "Delete", 46},
    {engine::Key::Left, "ArrowLeft", 37},     {engine::Key::Right, "ArrowRight", 39},
    {engine::Key::Up, "ArrowUp", 38},         {engine::Key::Down, "ArrowDown", 40},
    {engine::Key::Home, "Home", 36},          {engine::Key::End, "End", 35},
};

Json Object(std::initializer_list<Json::Members::value_type> members) {
    return Json::Members(members);
}

// A missing name and a value that is no text both give an empty string, so callers can compare the
// result without a check.
std::string TextOf(const Json& values, std::string_view name) {
    const Json* found = values.Find(name);
    return found && found->IsText() ? found->AsText() : std::string();
}

bool IsOfTheWeb(std::string_view url) {
    return url.starts_with("http://") || url.starts_with("https://");
}

// An address that cannot be parsed gives an empty host.
std::string HostOf(std::string_view url) {
    const auto uri = engine::Uri::Parse(url);
    return uri ? uri->authority : "";
}

}

// Returns before the browser has made the page. Orders given in the meantime are kept in
// `waiting`.
std::shared_ptr<WebPage> WebPage::Open(BrowserProcess& browser, float pixelsPerUnit, PageListener& listener) {
    const std::shared_ptr<WebPage> page(new WebPage(browser, pixelsPerUnit, listener));
    browser.Post([page] {
        page->browser.AddListener(page);
        page->Make();
    });
    return page;
}

// The posted function holds the page until the work has been handled, so the work itself may
// capture a bare `this`. If it has to wait, it lies in the page's own list and goes with it.
void WebPage::Do(std::function<void()> work) {
    browser.Post([page = shared_from_this(), work = std::move(work)] { page->WhenThere(work); });
}

// Work for a lost page is dropped without a word, so whatever must be reported even then cannot go
// through here.
void WebPage::WhenThere(std::function<void()> work) {
    if (isLost) return;
    if (!isReady) {
        waiting.push_back(std::move(work));
    } else {
        work();
    }
}

// An answer is wrapped together with a pointer to the page, which keeps the page alive until the
// answer has come. That is why the callbacks in this class can use `this`.
void WebPage::Send(std::string_view method, Json parameters, BrowserProcess::Answer answer) {
    if (answer)
        answer = [page = shared_from_this(), take = std::move(answer)](const Json& result) { take(result); };
    browser.Send(session, method, std::move(parameters), std::move(answer));
}

/// Until there is a session, orders go to the browser itself.
void WebPage::Make() {
    Send("Target.createTarget", Object({{"url", "about:blank"}}), [this](const Json& target) {
        frame = TextOf(target, "targetId");
        // With `flatten` the page's messages share the browser's connection and carry the
        // session's id, by which OnEvent picks out its own.
        Send("Target.attachToTarget", Object({{"targetId", frame}, {"flatten", true}}),
             [this](const Json& attached) {
                 session = TextOf(attached, "sessionId");
                 SetUp();
             });
    });
}

void WebPage::BeReady() {
    // Set before the waiting work runs, so that anything this work hands to WhenThere runs at once
    // instead of joining a list that nobody reads again.
    isReady = true;
    for (const auto& work : std::exchange(waiting, {})) work();
}

void WebPage::SetUp() {
    for (const char* subject : {"Page", "Runtime", "Network", "Inspector"})
        Send(std::string(subject) + ".enable");
    for (const char* binding : {MessageBinding, TypingBinding})
        Send("Runtime.addBinding", Object({{"name", binding}}));
    // Runs in each new document ahead of the document's own scripts, so these already find
    // `window.open` replaced.
    Send("Page.addScriptToEvaluateOnNewDocument", Object({{"source", PageScript}}));
    // Only documents are held up, not pictures or scripts. Each one stays paused until
    // OnNavigation lets it go on or refuses it.
    const Json documents = Object({{"urlPattern", "*"}, {"resourceType", "Document"}});
    Send("Fetch.enable", Object({{"patterns", Json::Items{documents}}}));
    Send("Page.setLifecycleEventsEnabled", Object({{"enabled", true}}));
    Send("Page.startScreencast", Object({{"format", "jpeg"}, {"quality", 92}}));
    // The last one is answered when all is in force, so that nothing of the first page is missed.
    Send("Emulation.setTouchEmulationEnabled", Object({{"enabled", true}, {"maxTouchPoints", 5}}),
         [this](const Json&) { BeReady(); });
}

void WebPage::Close() {
    browser.Post([this, page = shared_from_this()] {
        // What waits in the page must not hold the page.
        const auto close = [this] { browser.Send({}, "Target.closeTarget", Object({{"targetId", frame}})); };
        // WhenThere would drop the order for a lost page, so it is sent directly. Otherwise it has
        // to wait until `frame` is known. It names no session, since the browser and not the page
        // closes a target.
        if (isLost) {
            close();
        } else {
            WhenThere(close);
        }
    });
}

// Asks the page for the value of `0` at least two seconds after the last question, and gives the
// page up when no answer comes for more than ten. A question sent at second 4 breaks the page at
// the first call after second 14.
void WebPage::FeelPulse() {
    constexpr std::chrono::seconds BetweenQuestions(2);
    constexpr std::chrono::seconds LongestSilence(10);
    const auto now = std::chrono::steady_clock::now();  // the page's time never runs ahead
    if (!isAsked) {
        if (now - lastQuestion.load() < BetweenQuestions) return;
        // Set here already, so that further calls do not post more questions before the work has
        // run. The work sets it again, since the silence counts from the moment of asking.
        lastQuestion = now;
        Do([this] {
            if (!isThere) return;  // on its way to another page it has no time for questions
            lastQuestion = std::chrono::steady_clock::now();
            isAsked = true;
            Send("Runtime.evaluate", Object({{"expression", "0"}}), [this](const Json&) { isAsked = false; });
        });
    } else if (now - lastQuestion.load() > LongestSilence && !isLost) {
        browser.Post([page = shared_from_this()] { page->Break("does not answer"); });
    }
}

// Posted directly and not through Do: a lost page still has to report the failure, and one that is
// not ready must already count as loading.
void WebPage::Load(std::string newUrl) {
    browser.Post([page = shared_from_this(), newUrl = std::move(newUrl),
                  work = std::make_shared<engine::WorkUnderWay>()] { page->StartLoading(newUrl, work); });
}

// `work` is also the mark of this load. ShowStill compares it with `loading` to tell whether its
// picture belongs to the latest one.
void WebPage::StartLoading(const std::string& newUrl, std::shared_ptr<engine::WorkUnderWay> work) {
    url = newUrl;
    if (isLost) return Fail("net::ERR_FAILED");
    loading = std::move(work);
    isThere = false;
    // The page before may never answer its last question, and that must not count as silence of
    // the new one.
    isAsked = false;
    isOutdated = true;
    html.reset();
    WhenThere([this, newUrl] {
        // Makes OnNavigation take the next document of the main frame as the one the game wants,
        // whatever the rules say about links.
        isExpected = true;
        Send("Page.navigate", Object({{"url", newUrl}}), [this, newUrl](const Json& result) {
            // A `loaderId` means that a new document is coming, whose events do the rest. Without
            // one the page has stayed in its document, as when going from /a to /a#b, unless the
            // answer is null, which is a failure.
            if (result.Find("loaderId") || url != newUrl) return;
            isExpected = false;  // what the page loads next is its own wish
            if (result.IsNull()) return Fail("net::ERR_INVALID_URL");
            isThere = true;  // only another part of it is shown
            OnLoaded();
        });
    });
}

// The text needs a document to go into, so an empty one is loaded first and OnLoaded then puts
// `html` into it. Clearing `request` keeps late network events of an earlier load from being taken
// for this one.
void WebPage::LoadHtml(std::string text) {
    Do([this, text = std::move(text), work = std::make_shared<engine::WorkUnderWay>()] {
        loading = work;
        html = text;
        request.clear();
        Begin("about:blank");
        Send("Page.navigate", Object({{"url", url}}));
    });
}

void WebPage::Begin(const std::string& newUrl) {
    url = newUrl;
    hasFailed = isRefused = false;
    // Inner frames belong to the document that is going away, so the hosts noted for them no
    // longer hold.
    innerFrames.clear();
    isThere = false;
    isAsked = false;
    listener.OnStarted(url);
}

void WebPage::Fail(const std::string& error) {
    // Stays set until the next Begin, so a load event after the failure is not reported as a
    // finished page.
    hasFailed = true;
    loading = nullptr;
    listener.OnFailed(url, error);
}

void WebPage::Execute(std::string script) {
    Do([this, script = std::move(script)] {
        Send("Runtime.evaluate", Object({{"expression", script}, {"userGesture", true}}));
    });
}

void WebPage::ClearCache() {
    Do([this] { Send("Network.clearBrowserCache"); });
}

// Freezes the page and wakes it again at once, which stops the sound but lets the page go on. If a
// still picture is being taken, this waits in `hush`, where a second call just replaces the first.
void WebPage::Hush() {
    Do([this] {
        // The browser stops what a page plays when it freezes it, and hides it for that.
        hush = [this] {
            Send("Emulation.setFocusEmulationEnabled", Object({{"enabled", false}}));
            for (const char* state : {"frozen", "active"})
                Send("Page.setWebLifecycleState", Object({{"state", state}}));
            Send("Emulation.setFocusEmulationEnabled", Object({{"enabled", true}}));
        };
        DoBetweenStills();
    });
}

void WebPage::SetRules(PageRules newRules) {
    Do([this, newRules] {
        rules = newRules;
        AllowInput(rules.hasInput);
    });
}

void WebPage::AllowInput(bool isAllowed) {
    Send("Runtime.evaluate", Object({{"expression", InputScript(isAllowed)}}));
}

void WebPage::SetSize(engine::ivec2 pixels) {
    // From screen pixels to units of the page, with fractions cut off: 1080 by 1920 at 2.5 pixels
    // per unit gives 432 by 768. Neither side goes below 1, because a 0 would switch the override
    // off.
    const engine::ivec2 size = glm::max(engine::ivec2(vec2(pixels) / pixelsPerUnit), engine::ivec2(1));
    Do([this, size, work = std::make_shared<engine::WorkUnderWay>()] {
        resize = [this, size, work] {
            Send("Emulation.setDeviceMetricsOverride",
                 Object({{"width", size.x}, {"height", size.y}, {"deviceScaleFactor", 0}, {"mobile", true}}),
                 [this, work](const Json&) {
                     // While a load is under way, its own still picture will show the new size.
                     if (!isOutdated) ShowStill(work);
                 });
        };
        DoBetweenStills();
    });
}

/// The browser keeps a page in sight while it takes a still picture, and then gives it back the size that it
/// had before.
void WebPage::DoBetweenStills() {
    // Called when something is set and again after each still picture, so nothing set in between
    // is forgotten. Only the newest of each kind is kept: three sizes during one still picture
    // lead to one order, with the last size.
    if (stillsUnderWay > 0) return;
    for (auto* work : {&hush, &resize})
        if (const auto due = std::exchange(*work, {})) due();
}

// Takes the fingers that are still down, not just those that changed. From one to two gives
// `touchStart`, from two to one `touchMove` with the one that is left, and from one to none
// `touchEnd`, or `touchCancel` if cancelled.
void WebPage::Touch(std::span<const Finger> fingers, bool cancelled) {
    Json points{Json::Items()};
    for (const auto& [number, place] : fingers)
        points.Add(Object({{"id", number}, {"x", place.x / pixelsPerUnit}, {"y", place.y / pixelsPerUnit}}));
    // The browser finds out by itself which of them has come, moved or gone.
    const bool hasCome = fingers.size() > std::exchange(fingerCount, fingers.size());
    const char* type = hasCome            ? "touchStart"
                       : !fingers.empty() ? "touchMove"
                       : cancelled        ? "touchCancel"
                                          : "touchEnd";
    Do([this, type, points, isOver = fingers.empty(), work = std::make_shared<engine::WorkUnderWay>()] {
        Send("Input.dispatchTouchEvent", Object({{"type", type}, {"touchPoints", points}}),
             [this, isOver, work](const Json&) {
                 // Shows what the touch has led to once the last finger is up. This work is never
                 // `loading`, so it cannot end a load, and its picture is dropped while one is
                 // under way.
                 if (isOver) ShowStill(work);
             });
    });
}

void WebPage::TurnWheel(vec2 place, vec2 pixels) {
    Do([this, place = place / pixelsPerUnit, turn = pixels / pixelsPerUnit] {
        Send("Input.dispatchMouseEvent", Object({{"type", "mouseWheel"},
                                                 {"x", place.x},
                                                 {"y", place.y},
                                                 {"deltaX", turn.x},
                                                 {"deltaY", turn.y}}));
    });
}

void WebPage::Press(const engine::KeyPress& press) {
    const auto known = std::ranges::find(knownKeys, press.key, &KnownKey::key);
    if (known == std::end(knownKeys)) return;
    Do([this, known, withShift = press.withShift] {
        constexpr int Shift = 8;
        for (const char* type : {"keyDown", "keyUp"}) {
            Json key = Object({{"type", type},
                               {"key", known->name},
                               {"code", known->name},
                               {"windowsVirtualKeyCode", known->code},
                               {"modifiers", withShift ? Shift : 0}});
            // Without a text the browser sees only the key going down and up, and neither breaks a
            // line nor sends a form.
            if (known->key == engine::Key::Enter) key["text"] = "\r";
            Send("Input.dispatchKeyEvent", std::move(key));
        }
    });
}

void WebPage::Type(std::string text) {
    Do([this, text = std::move(text)] { Send("Input.insertText", Object({{"text", text}})); });
}

// Screencast pictures are acknowledged when the game takes one and not when they arrive, so the
// browser does not run ahead of a game that is slow or paused. If three have come since the last
// call, three acknowledgements go out. Gives nothing when there is no new picture.
std::optional<engine::Picture> WebPage::TakePicture() {
    const std::lock_guard lock(mutex);
    for (; unheardPictures > 0; --unheardPictures)
        Do([this, number = pictureNumber] {
            Send("Page.screencastFrameAck", Object({{"sessionId", number}}));
        });
    return std::exchange(picture, {});
}

void WebPage::OnEvent(const std::string& ofSession, std::string_view name, const Json& values) {
    // Passes over events of other sessions, and whatever comes before the page has a session or
    // after it is lost.
    if (ofSession != session || session.empty() || isLost) return;
    if (name == "Page.screencastFrame") {
        OnPicture(values);
    } else if (name == "Fetch.requestPaused") {
        OnNavigation(values);
    } else if (name == "Network.responseReceived") {
        // OnNavigation notes the main document's request, so answers for pictures, scripts and
        // inner frames end here.
        if (TextOf(values, "requestId") != request) return;
        const Json& response = *values.Find("response");
        if (!IsOfTheWeb(TextOf(response, "url"))) return;
        constexpr int FirstRefusal = 400;
        const int status = static_cast<int>(response.Find("status")->AsInteger());
        // A status such as 404 is still an answer with a page to show, so it is noted and reported
        // but does not lead to Fail.
        isRefused = status >= FirstRefusal;
        listener.OnAnswered(url, status);
    } else if (name == "Network.loadingFailed") {
        if (TextOf(values, "requestId") != request) return;
        if (!values.Find("canceled")->AsBool()) return Fail(TextOf(values, "errorText"));
        OnNothingNew();
    } else if (name == "Page.frameNavigated") {
        if (TextOf(*values.Find("frame"), "id") != frame) return;
        isThere = true;
        // The field that had the focus is gone with its document, which may not have told of it.
        isTyping = false;
    } else if (name == "Page.lifecycleEvent") {
        if (TextOf(values, "frameId") == frame && TextOf(values, "name") == "firstContentfulPaint")
            OnPainted();
    } else if (name == "Page.loadEventFired") {
        OnLoaded();
    } else if (name == "Inspector.targetCrashed") {
        Break("has crashed");
    } else if (name == "Page.javascriptDialogOpening") {
        // A dialog halts the page until it is answered, and the panel has no way to show one.
        Send("Page.handleJavaScriptDialog", Object({{"accept", true}}));
    } else if (name == "Runtime.executionContextCreated") {
        const Json& created = *values.Find("context");
        const Json* place = created.Find("auxData");
        // Remembers the script context of the main frame, by which messages from the page itself
        // are told from those of inner frames.
        if (place && TextOf(*place, "frameId") == frame) script = created.Find("id")->AsInteger();
    } else if (name == "Runtime.bindingCalled") {
        const std::string text = TextOf(values, "payload");
        if (text.size() > LongestMessage)
            return engine::Log::Warning("A message of the page " + url + " is too long");
        if (TextOf(values, "name") == MessageBinding) {
            // Frames inside the page may come from anywhere.
            if (values.Find("executionContextId")->AsInteger() == script) listener.OnMessage(text);
        } else {
            // There is no check of the frame here, so a field in an inner frame counts as typing
            // too.
            isTyping = text == "true";
        }
    }
}

void WebPage::OnPicture(const Json& values) {
    const std::int64_t number = values.Find("sessionId")->AsInteger();
    // A picture that is kept is acknowledged later, by TakePicture. One that is outdated is never
    // taken, so it has to be acknowledged here or the browser would stop sending.
    if (!isOutdated) return TakeOver(TextOf(values, "data"), number);
    Send("Page.screencastFrameAck", Object({{"sessionId", number}}));
}

void WebPage::TakeOver(const std::string& data, std::int64_t number) {
    const std::string file = engine::FromBase64(data);
    std::string error;
    auto decoded = engine::DecodePicture(std::as_bytes(std::span(file)), error);
    if (!decoded) return engine::Log::Error("A picture of a page cannot be read: " + error);
    // Locked only after decoding, so that the game does not wait for that in TakePicture. A
    // picture not yet taken is replaced.
    const std::lock_guard lock(mutex);
    picture = std::move(decoded);
    // Still pictures come with 0, as they are no part of the screencast and need no
    // acknowledgement.
    if (number == 0) return;
    pictureNumber = number;
    ++unheardPictures;
}

/// Asked before each document is loaded, also those of frames inside the page.
void WebPage::OnNavigation(const Json& values) {
    // There are two ids: `requestId` names the pause, which has to be answered, and `networkId`
    // the request itself, which stays the same when a server sends it on and is the one that
    // network events carry.
    const Json answer = Object({{"requestId", TextOf(values, "requestId")}});
    const std::string newRequest = TextOf(values, "networkId");
    const std::string newUrl = TextOf(*values.Find("request"), "url");
    const auto refuse = [&] {
        Json refusal = answer;
        refusal["errorReason"] = "Aborted";
        Send("Fetch.failRequest", std::move(refusal));
    };
    if (const std::string asking = TextOf(values, "frameId"); asking != frame) {
        // A frame seen for the first time gets an empty entry here, which MayShow takes as its
        // first request.
        if (!MayShow(innerFrames[asking], newRequest, newUrl)) return refuse();
        return Send("Fetch.continueRequest", answer);
    }

    if (std::exchange(isExpected, false)) expectedRequest = newRequest;
    const bool isWanted = newRequest == expectedRequest;  // a server may send on what the game asked for
    if (isWanted) {
        // Follows the game's request to where it ends: sent on from a.example to b.example, the
        // page may then be held to b.example.
        host = HostOf(newUrl);
    } else if (!MayLeadTo(newUrl)) {
        return refuse();
    }
    // The same id means that the request was sent on, so only the address changes. Another id
    // begins a new document, which the listener hears of before the request goes on.
    if (std::exchange(request, newRequest) == newRequest) {
        url = newUrl;
    } else {
        Begin(newUrl);
    }
    Send("Fetch.continueRequest", answer);
}

// Asked only about what the page wants by itself. With `staysOnHost` a link from a.example to
// b.example is refused.
bool WebPage::MayLeadTo(const std::string& newUrl) const {
    return rules.canNavigate && IsOfTheWeb(newUrl) && (!rules.staysOnHost || HostOf(newUrl) == host);
}

/// What the page puts into a frame is the page's own, but no link in there leads to yet another site.
bool WebPage::MayShow(InnerFrame& inner, const std::string& newRequest, const std::string& newUrl) const {
    const bool isFirst = inner.request.empty() || inner.request == newRequest;
    if (isFirst) inner = {newRequest, HostOf(newUrl)};
    return isFirst || HostOf(newUrl) == inner.host || (rules.canNavigate && !rules.staysOnHost);
}

/// The address gives no page, but a file to keep, say.
void WebPage::OnNothingNew() {
    if (isExpected) return;  // the game has asked for another
    // For the game a load without a document is a failure. A link in the page that leads to a file
    // is not, and is reported as finished.
    if (request == expectedRequest && !isThere) return Fail("net::ERR_ABORTED");
    loading = nullptr;
    isThere = true;  // the page before stays
    isOutdated = false;
    listener.OnFinished(url);
}

/// There is something to see, though more may follow.
void WebPage::OnPainted() {
    // While `html` is still set, what was painted is only the empty document.
    if (isThere && !html && !hasFailed) ShowStill(loading);
}

void WebPage::OnLoaded() {
    if (!isThere) return;
    if (html) {
        // Taking the text out of `html` lets the next load event go on to the end of this method.
        Send("Page.setDocumentContent", Object({{"frameId", frame}, {"html", *std::exchange(html, {})}}));
        return;
    }
    if (hasFailed) return;  // this is the browser's own page about it
    // The style sheet went with the document before, so each new one needs it again.
    AllowInput(rules.hasInput);
    listener.OnFinished(url);
    ShowStill(loading);
}

/// Moving pictures come when something moves, and with a delay. This one is sure to show the page as it is.
void WebPage::ShowStill(std::shared_ptr<engine::WorkUnderWay> work) {
    // The first callback runs before a frame is drawn and the second only at the next one, so what
    // has changed until now is drawn by then.
    constexpr const char* twoPictures =
        "new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done)))";
    Send("Runtime.evaluate", Object({{"expression", twoPictures}, {"awaitPromise", true}}),
         [this, work](const Json&) {
             // Counted from here until the picture has come, to hold back `hush` and `resize`.
             ++stillsUnderWay;
             Send("Page.captureScreenshot", Object({{"format", "jpeg"}, {"quality", 92}}),
                  [this, work](const Json& still) {
                      --stillsUnderWay;
                      DoBetweenStills();
                      // If another load has begun meanwhile, `loading` is no longer this work.
                      // `isOutdated` then stays set and the picture is dropped below.
                      if (loading == work) {
                          loading = nullptr;
                          isOutdated = false;
                      }
                      if (!isOutdated && !still.IsNull()) TakeOver(TextOf(still, "data"), 0);
                  });
         });
}

void WebPage::Break(const std::string& how) {
    engine::Log::Warning("The page " + url + " " + how);
    OnLost(how);
}

void WebPage::OnLost(const std::string& /*reason*/) {
    // FeelPulse may post several breaks before the first one runs, and only the first may tell the
    // listener.
    if (isLost.exchange(true)) return;
    isTyping = false;
    waiting.clear();
    hush = resize = {};
    // Without an address nothing was asked for, so there is no load that could fail.
    if (!url.empty()) Fail("net::ERR_FAILED");
}

}
