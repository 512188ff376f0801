#pragma once
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/Watched.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// What the club's parts know and hear of its one panel, `SubscriptionRoot`, which alone decides what is
/// open.
class PanelState {
public:
    /// The panel hands the game back to the player: its Play or close button.
    static inline Event<> PlayButtonClicked;
    static inline Event<> OnClosed;
    /// Before the tab is shown.
    static inline Event<ContentTabType> TabOpened;
    static inline Event<> TabEnabledUpdated;

    /// The tab that was asked for last, which is shown as soon as its content is there. `None` is the panel's
    /// menu, `Play` a closed panel.
    static ContentTabType LoadingTab() { return loadingTab; }
    static bool IsOpen() { return loadingTab != ContentTabType::Play; }

    static inline Watched<bool> ZeruZevTabDisabled{false, TabEnabledUpdated};
    static inline Watched<bool> GamesTabDisabled{false, TabEnabledUpdated};

protected:
    static inline ContentTabType loadingTab = ContentTabType::Play;
};

}
