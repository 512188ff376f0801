#include "quillory/club/web/ZeruZevNativeController.h"

#include <map>

#include "engine/files/Json.h"
#include "engine/settings/Platform.h"
#include "engine/time/Time.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/browser/QuilInAppBrowser.h"
#include "quillory/base/browser/UIWebView.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/controls/waiting/LoadingIndicatorController.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "quillory/club/popups/SubscriptionPopup.h"
#include "quillory/club/web/PageAddress.h"

using Quillory::IABrowser::QuilInAppBrowser;

namespace Quillory::Subscription {

namespace {

const engine::Registered<ZeruZevNativeController> registered{
    engine::Registered<ZeruZevNativeController>("ZeruZevNativeController")
        .Calls("Retry", &ZeruZevNativeController::Retry)};

/// What the page has for events from the app.
constexpr std::string_view PAGE_FUNCTION = "onGameEvent";

void OpenGamesTab(const ZeruZevCommand& /*command*/) {
    SubscriptionRoot::Open(ContentTabType::Games, SubscriptionButtonPlacement::special_content,
                           "ZeruZev Tab");
}

const std::map<std::string, void (*)(const ZeruZevCommand&), std::less<>> COMMANDS{
    {"open_games_tab", &OpenGamesTab},
};

/// A literal of the page's language that stands for the text.
std::string ScriptText(std::string_view text) {
    std::string literal;
    for (const char c : text) {
        if (c == '\n') {
            literal += "\\n";
        } else if (c == '\r') {
            literal += "\\r";
        } else {
            if (c == '\\' || c == '\'') literal += '\\';
            literal += c;
        }
    }
    return '\'' + literal + '\'';
}

}

void ZeruZevNativeController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("uiWebView", uiWebView);
    field("waiting", waiting);
    field("apology", apology);
}

// --- commands ----------------------------------------------------------------------------------------------

void ZeruZevNativeController::SendCommand(const ZeruZevCommand& command) {
    QuilInAppBrowser::instance().ExecuteJS(std::string(PAGE_FUNCTION) + "(" + ScriptText(command.ToJson()) +
                                           ")");
}

void ZeruZevNativeController::OnJSCommandReceived(const std::string& text) {
    if (text.empty()) return;
    std::optional<ZeruZevCommand> command;
    try {
        command = ZeruZevCommand::FromJson(text);
    } catch (const engine::JsonError& error) {
        return QuilLogger::LogWarning(std::string("The club's page sends no command: ") + error.what());
    }
    if (!command) return;
    const auto handler = COMMANDS.find(command->command);
    if (handler != COMMANDS.end()) handler->second(*command);
}

// --- the page ----------------------------------------------------------------------------------------------

void ZeruZevNativeController::OnWake() {
    address = PageAddress(QuilPulsePackage::QuilPulseWrapper::GetEmptyEvent());
    Listen(uiWebView->OnJsValueReceived, &ZeruZevNativeController::OnJSCommandReceived);
    // Also while another tab is shown, since the browser may die then.
    Listen(QuilInAppBrowser::instance().BrowserFinishedLoadingWithErrorEvent,
           [this](const std::string&, const std::string&) { Become(Page::Missing); });
    Listen(SubscriptionRoot::OnClosed, &ZeruZevNativeController::Leave);
}

void ZeruZevNativeController::OnEnable() {
    Listen(Popups::SubscriptionPopup::OnAnyPopupOpened, [this](auto&) { ShowWhatFits(); });
    Listen(Popups::SubscriptionPopup::OnAnyPopupClosed, &ZeruZevNativeController::ShowWhatFits);
    QuilInAppBrowser& browser = QuilInAppBrowser::instance();
    Listen(browser.BrowserStartedLoadingEvent, [this](const std::string&) { OnStarted(); });
    Listen(browser.BrowserHttpResponseEvent, &ZeruZevNativeController::OnAnswered);
    Listen(browser.BrowserFinishedLoadingEvent, [this](const std::string&) { OnFinished(); });
    if (page == Page::There) {
        ShowWhatFits();
    } else {
        Load();
    }
}

void ZeruZevNativeController::OnUpdate() {
    if (page == Page::Loading && engine::Time::RealNow() - loadingSince > LONGEST_WAIT) Become(Page::Late);
    if (isFree != IsNothingAbove()) ShowWhatFits();
}

void ZeruZevNativeController::OnDisable() {
    gameSounds.Set(false);
}

void ZeruZevNativeController::Retry() {
    Load();
}

void ZeruZevNativeController::Load() {
    if (!engine::Platform::IsOnline()) return Become(Page::Missing);
    OnStarted();
    uiWebView->SetLink(address);
}

/// The empty page lets the browser go.
void ZeruZevNativeController::Leave() {
    page = Page::Missing;
    uiWebView->SetLink("about:blank");
}

void ZeruZevNativeController::OnStarted() {
    loadingSince = engine::Time::RealNow();
    Become(Page::Loading);
}

void ZeruZevNativeController::OnAnswered(const std::string& /*url*/, const std::string& status) {
    constexpr std::string_view firstOfFailures = "400";
    if (status >= firstOfFailures) Become(Page::Missing);
}

void ZeruZevNativeController::OnFinished() {
    if (page != Page::Missing) Become(Page::There);
}

void ZeruZevNativeController::Become(Page newPage) {
    page = newPage;
    ShowWhatFits();
}

bool ZeruZevNativeController::IsNothingAbove() {
    return !Popups::SubscriptionPopup::IsAnyOpen() && !SubscriptionRoot::IsWaiting();
}

void ZeruZevNativeController::ShowWhatFits() {
    if (!IsRunning()) return;
    const bool isMissing = page == Page::Late || page == Page::Missing;
    if (page == Page::Loading) {
        waiting->Enable();
    } else {
        waiting->InstantDisable();
    }
    apology->SetActive(isMissing);
    isFree = IsNothingAbove();
    uiWebView->Object().SetActive(!isMissing && isFree);
    gameSounds.Set(page == Page::There && isFree);
}

}
