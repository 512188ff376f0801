#pragma once
#include "quillory/club/content/GameSoundsPause.h"
#include "quillory/club/web/ZeruZevCommand.h"
#include "quillory/Quillory.h"

namespace Quillory::IABrowser {
class UIWebView;
}

namespace Quillory::Subscription::UI {
class LoadingIndicatorController;
}

namespace Quillory::Subscription {

/// Shows the page of the club's web site in the web tab and obeys its commands. The browser draws over the
/// whole interface, so the page steps aside for every popup, while another tab is waited for, and for the
/// tab's own words when it does not come.
class ZeruZevNativeController : public engine::Component {
public:
    /// To the page that is shown.
    static void SendCommand(const ZeruZevCommand& command);

    void OnJSCommandReceived(const std::string& text);
    /// Loads the page again.
    void Retry();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    enum class Page { Loading, Late, Missing, There };
    /// Seconds for which a page is waited for in silence.
    static constexpr double LONGEST_WAIT = 15;

    void Load();
    void Leave();
    void OnStarted();
    void OnAnswered(const std::string& url, const std::string& status);
    void OnFinished();
    void Become(Page newPage);
    void ShowWhatFits();
    static bool IsNothingAbove();

    Ref<IABrowser::UIWebView> uiWebView;
    /// The page covers it.
    Ref<UI::LoadingIndicatorController> waiting;
    /// Lies in the place of the page while that is missing.
    Ref<engine::SceneObject> apology;
    std::string address;
    Page page = Page::Missing;
    double loadingSince = 0;
    bool isFree = true;
    /// The page's films have sounds of their own.
    UI::GameSoundsPause gameSounds;
};

}
