#pragma once
#include <map>
#include <optional>
#include <string_view>

#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/panel/PanelState.h"

namespace engine {
class Button;
class CanvasGroup;
}

namespace Quillory::Subscription::UI {
class LoadingIndicatorController;
class PrivoMarkIntro;
class SubscriptionAudioButtonGroup;
class SubscriptionPolicyGroup;
}
namespace Quillory::Subscription::Views {
class TabUnavailableView;
}

namespace Quillory::Subscription {

class BaseNavigationBar;

/// The parents' club over the game: its navigation bar, its menu groups and its tabs. There is one for the
/// whole run; when the screen is turned, it is built anew from the template of the other orientation.
///
/// The game opens and closes the panel by the static operations only. All of them return at once.
class SubscriptionRoot : public engine::Component, public PanelState {
public:
    /// Once, when the first scene is there: builds the panel and follows the screen and the scenes.
    static void Start();
    /// Builds the panel if there is none.
    static void Init();
    /// The parents' page first asks for a grown-up. A tab whose content is not there yet is waited for, in
    /// the end with a page that says so.
    static Task<> Open(ContentTabType tab);
    static void Open(ContentTabType tab, SubscriptionButtonPlacement placement,
                     std::optional<std::string_view> subPlacement);
    static void OpenSpecificGameInGamesTab(SubscriptionButtonPlacement placement,
                                           std::optional<std::string_view> subPlacement, int appId);
    /// `closedFrom` is for the analytics. With `sendPlayButtonEvent`, `PlayButtonClicked` follows.
    static void Close(std::optional<std::string_view> closedFrom, bool sendPlayButtonEvent);

    /// The tab that is to be seen, `None` if there is none.
    static ContentTabType CurrentlyOpenTab();
    /// Whether a tab's content is there.
    static bool TabReady(ContentTabType tab);
    /// Whether a tab's content is waited for, or a page says that there is none.
    static bool IsWaiting();

    /// Dims the game behind the panel; a tap on it closes the panel.
    static inline Event<bool> OverlayStateChanged;
    static inline Watched<bool, bool> BackgroundOverlayEnabled{true, OverlayStateChanged};

    /// The panel's main canvas, nothing before there is a panel.
    static engine::SceneObject* MainCanvasTransform();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    // The steps of `Open`: past the gate, once its content is there, the tab is switched on.
    static Task<bool> PassParentalGate(ContentTabType tab);
    static Task<> ShowWhenReady(ContentTabType tab);
    void OpenTab(ContentTabType tab);

    static Task<> ShowGame(int appId);
    static Task<> NavigationBarButtonClicked(ContentTabType tab);
    static void SceneLoaded();
    static void RefreshVisuals();
    static void CloseUnavailableView();

    static bool AnyTabOpen() { return CurrentlyOpenTab() != ContentTabType::None; }
    static bool TabOpen(ContentTabType tab) { return AnyTabOpen() && CurrentlyOpenTab() == tab; }

    static std::string GetResourceTabPath(ContentTabType tab);
    void OpenGamesTabGameDetails(int appId);
    void CloseAllTabs(std::optional<std::string_view> closedFrom);

    void BackgroundOverlayClicked();
    void BackgroundOverlayEnabledChanged(bool isEnabled);

    static Ref<SubscriptionRoot> instance;
    /// Also at first: the club's configuration may have come before anybody knew the screen's shape.
    static inline bool reloadVezaRureAssets = true;
    static Ref<Views::TabUnavailableView> tabUnavailableView;

    Ref<BaseNavigationBar> navigationBar;
    Ref<UI::SubscriptionAudioButtonGroup> audioButtonGroup;
    Ref<UI::SubscriptionPolicyGroup> policyGroup;
    Ref<UI::PrivoMarkIntro> privoMark;
    Ref<engine::CanvasGroup> backgroundOverlay;
    Ref<engine::Button> backgroundOverlayButton;
    Ref<UI::LoadingIndicatorController> loadingIndicator;
    Ref<engine::SceneObject> contentTabHolder;
    Ref<engine::SceneObject> mainCanvasTransform;
    std::map<ContentTabType, Ref<engine::SceneObject>> contentTabs;
};

/// What of the panel's template outlives the panel: the first one that wakes stays for the whole run.
class SubscriptionRootUtils : public engine::Component {
public:
    static void Unparent();

protected:
    void OnWake() override;

private:
    static Ref<SubscriptionRootUtils> instance;
};

}
