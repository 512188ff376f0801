#pragma once
#include <string_view>

#include "quillory/Quillory.h"

namespace Quillory::Subscription {

enum class ContentTabType { Play = 0, Profile = 1, ZeruZev = 2, Games = 3, VezaRure = 4, None = 999 };

/// Where the panel was opened from.
enum class SubscriptionButtonPlacement { none, intro, special_content };

/// The club's panel. This build has none: nothing opens, and only a close that hands the game back is heard.
class SubscriptionRoot {
public:
    static inline Event<> PlayButtonClicked;
    static inline Event<ContentTabType> TabOpened;
    static inline bool BackgroundOverlayEnabled = true;

    static bool IsOpen() { return false; }

    static void Open(ContentTabType tab, SubscriptionButtonPlacement placement,
                     std::string_view subPlacement) {}
    static void Close(std::string_view closedFrom, bool sendPlayButtonEvent) {
        if (sendPlayButtonEvent) PlayButtonClicked();
    }
};

/// What of the panel is shown.
class SubscriptionDisplaySettings {
public:
    static inline bool ShowNavigationBarVisual = true;
};

}
