#pragma once
#include <map>
#include <optional>
#include <string_view>

#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/Watched.h"
#include "quillory/Quillory.h"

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
class SubscriptionRoot : public engine::Component {
public:
    /// The panel hands the game back to the player: its Play or close button.
    static inline Event<> PlayButtonClicked;
    static inline Event<> OnClosed;
    /// Before the tab is shown.
    static inline Event<ContentTabType> TabOpened;
    static inline Event<bool> OverlayStateChanged;
    static inline Event<> TabEnabledUpdated;

    /// Once, when the first scene is there: builds the panel and follows the screen and the scenes.
    static void Start();
    /// Builds the panel if there is none.
    static void Init();
    /// The parents' page first asks for a grown-up. A tab whose content is not there yet is waited for, in
    /// the end with a page that says so.
    static void Open(ContentTabType tab);
    static void Open(ContentTabType tab, SubscriptionButtonPlacement placement,
                     std::optional<std::string_view> subPlacement);
    static void OpenSpecificGameInGamesTab(SubscriptionButtonPlacement placement,
                                           std::optional<std::string_view> subPlacement, int appId);
    /// `closedFrom` is for the analytics. With `sendPlayButtonEvent`, `PlayButtonClicked` follows.
    static void Close(std::optional<std::string_view> closedFrom, bool sendPlayButtonEvent);

    /// A tab or the menu is shown or on its way.
    static bool IsOpen() { return loadingTab != ContentTabType::Play; }
    /// The one that is shown or on its way.
    static ContentTabType LoadingTab() { return loadingTab; }
    /// The one that is shown, `None` if there is none.
    static ContentTabType CurrentlyOpenTab();
    /// Whether a tab's content is there.
    static bool TabReady(ContentTabType tab);

    /// Dims the game behind the panel; a tap on it closes the panel.
    static inline Watched<bool, bool> BackgroundOverlayEnabled{true, OverlayStateChanged};
    static inline Watched<bool> ZeruZevTabDisabled{false, TabEnabledUpdated};
    static inline Watched<bool> GamesTabDisabled{false, TabEnabledUpdated};

    /// The panel's main canvas, nothing before there is a panel.
    static engine::SceneObject* MainCanvasTransform();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    static Task<> Opening(ContentTabType tab);
    static Task<> OpeningGame(int appId);
    static Task<bool> PassParentalGate(ContentTabType tab);
    static Task<> ShowWhenReady(ContentTabType tab);
    static Task<> BarButtonClicked(ContentTabType tab);
    static void SceneLoaded();
    static void RefreshVisuals();
    static void CloseUnavailableView();

    static std::string GetResourceTabPath(ContentTabType tab);
    void OpenTab(ContentTabType tab);
    void OpenGamesTabGameDetails(int appId);
    bool TabOpen(ContentTabType tab) const;
    bool AnyTabOpen() const { return ShownTab() != ContentTabType::None; }
    ContentTabType ShownTab() const;
    void CloseAllTabs(std::optional<std::string_view> closedFrom);

    void NavigationBarButtonClicked(ContentTabType tab) { BarButtonClicked(tab); }
    void BackgroundOverlayClicked();
    void BackgroundOverlayEnabledChanged(bool isEnabled);

    static Ref<SubscriptionRoot> instance;
    static inline ContentTabType loadingTab = ContentTabType::Play;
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
