#pragma once
#include <optional>
#include <string>
#include "quillory/club/config/ContentTabType.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// What parents do in the panel, as analytics hear of it.
class SubscriptionQuilPulseAnalytics {
public:
    struct PanelEvent {
        /// "qcb" or "qcb_a".
        std::string name;
        std::string placement;
        std::optional<std::string> subPlacement;
        std::optional<std::string> panelLocation;
        std::string action;
        std::optional<std::string> category;
        std::optional<std::string> label;
    };
    /// Whoever sends them on listens here.
    static inline Event<const PanelEvent&> OnEvent;

    static void TabOpened(ContentTabType tab);
    /// Only while the bar's close button is on display.
    static void NavigationBarClosed(ContentTabType tab, std::optional<std::string_view> closedWith);

    // --- the catalogue; groups of games go by their names
    static void OpenedGameCard(int appId, std::string_view tabName);
    static void CloesGameView(std::string_view closedFrom);
    static void GamesTabSimple(std::string_view action);
    static void CategorySelected(std::string_view category);
    /// Also leaves a note for the other game, which finds it at its first start.
    static void ClickedDownload(int appId, const std::string& bundleId, bool isStoreLink);

    // --- parents' popups
    static void SignInPopup(std::string_view closeWay);
    static void SignInPopupSignInCompleted() { SignInPopup("sign_in_completed"); }
    static void TrackVezaRureAgeFeedbackClose(std::string_view closeWay);

private:
    /// The group from which a game was opened last.
    static inline std::string lastClickTabName;
};

}
