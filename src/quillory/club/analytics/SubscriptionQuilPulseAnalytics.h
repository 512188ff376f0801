#pragma once
#include <optional>
#include <string>

#include "quillory/club/shell/SubscriptionRoot.h"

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
};

/// Smaller steps inside the club, which are only announced within the game.
class SubscriptionFirebaseAnalytics {
public:
    static inline Event<const std::string&> TrackedEvent;
    static void ParentalGateSuccess() { TrackedEvent("parental_gate_success"); }
    static void ParentalGateFailed() { TrackedEvent("parental_gate_failed"); }
};

}
