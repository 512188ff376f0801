#pragma once
#include "quillory/club/config/Watched.h"

namespace Quillory::Subscription {

/// What of the panel is shown, and where. A game writes it before or while the panel is open.
class SubscriptionDisplaySettings {
public:
    static inline Event<bool> NavigationBarVisualChanged;
    static inline Event<int> ZeruzevNavigationButtonDisplayChanged;
    static inline Event<bool> ButtonGroupingOutsideNavBarChanged;
    static inline Event<bool> PrivoDisplayChanged;
    static inline Event<> PrivoCustomPositionChanged;

    /// Without it the panel can be open with its menu alone, as over the title screen.
    static inline Watched<bool, bool> ShowNavigationBarVisual{true, NavigationBarVisualChanged};
    static inline bool DisplayNavigationBarCloseButton = true;
    /// The badge of the web tab's button: -1 none, 0 an outline, 1 "live", 2 "new".
    static inline Watched<int, int> ZeruzevNavigationButtonDisplay{-1, ZeruzevNavigationButtonDisplayChanged};
    static inline Watched<bool, bool> GroupButtonsOutsideNavBar{false, ButtonGroupingOutsideNavBarChanged};
    static inline Watched<engine::vec2> PrivoCustomPositionNarrow{engine::vec2(0),
                                                                  PrivoCustomPositionChanged};
    static inline Watched<engine::vec2> PrivoCustomPositionWide{engine::vec2(0), PrivoCustomPositionChanged};
    static inline bool GamesTabAllGamesOneSectionDisplay = false;

    /// The privacy seal: by the game's own wish or by the club's configuration.
    static bool DisplayGamePrivoAssets();
    static void SetDisplayGamePrivoAssets(bool display);

private:
    static inline Watched<bool, bool> displayGamePrivoAssets{false, PrivoDisplayChanged};
};

/// Optional behaviour of the panel.
class SubscriptionFunctionalitySettings {
public:
    static inline bool GamesTabIOSNativeStoreDownload = true;
    /// The bar's close button appears only 5 s after the bar.
    static inline bool DelayedNavigationBarCloseButton = false;
};

}
