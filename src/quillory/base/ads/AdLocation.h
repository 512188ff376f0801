#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "quillory/Quillory.h"

namespace Quillory {

struct AdData;

/// Names a place in the game where ads may show, as the configuration does. Equal texts are the same place.
struct AdLocationKeyword {
    std::string keyword;

    const std::string& getKeyword() const { return keyword; }
};

/// One ad that the configuration allows at one place.
struct AdLocation : engine::Referable {
    AdLocationKeyword keyword;
    int location_id = 0;
    int campaign_id = 0;
    int ad_id = 0;
    /// Its weight among those of the same place.
    double fill_rate = 0;
    /// The lowest is tried first.
    int priority = 0;
    std::shared_ptr<AdData> ad;

    /// Ads that come without having been asked for; timers keep them apart.
    static bool IsLocationForced(std::string_view keyword);
    /// Panels beside the game, also in versions that were paid for.
    static bool IsLocationSoft(std::string_view keyword);

    static const AdLocationKeyword KEYWORD_START;
    static const AdLocationKeyword KEYWORD_BETWEEN_SCENES;
    static const AdLocationKeyword KEYWORD_MOVIE_THEATER;
    static const AdLocationKeyword KEYWORD_SCENE_BANNER;
    static const AdLocationKeyword KEYWORD_BRANCH_END;
    static const AdLocationKeyword KEYWORD_PURCHASE_BRANCH;
    static const AdLocationKeyword KEYWORD_PURCHASE_UNLOCK_ALL;
    static const AdLocationKeyword KEYWORD_PURCHASE_TIME_LIMIT;
    static const AdLocationKeyword KEYWORD_DRESS_UP_ITEM;
    static const AdLocationKeyword KEYWORD_DECORATE_ITEM;
    static const AdLocationKeyword KEYWORD_DRAWING_COLOR;
    static const AdLocationKeyword KEYWORD_DRAWING_ITEM;
    static const AdLocationKeyword KEYWORD_MAIN_MAP_PANEL;
    static const AdLocationKeyword KEYWORD_MAP_PANEL;
    static const AdLocationKeyword KEYWORD_START_PANEL;
    static const AdLocationKeyword KEYWORD_PURCHASE_LIVE;
    static const AdLocationKeyword KEYWORD_INCREASE_STATUS;
    static const AdLocationKeyword KEYWORD_DRAG_ITEM;
    static const AdLocationKeyword KEYWORD_REWARD_COINS;
    static const AdLocationKeyword KEYWORD_DOUBLE_COINS;
    static const AdLocationKeyword KEYWORD_TOOL_UNLOCK;
    static const AdLocationKeyword KEYWORD_NOT_ENOUGH_COINS;
    static const AdLocationKeyword KEYWORD_TIMED_GIFT;
    static const AdLocationKeyword KEYWORD_CUSTOM_MORE_APPS;
    static const AdLocationKeyword KEYWORD_WATCH_AD_BUTTON;
    static const AdLocationKeyword KEYWORD_BRANCH_START_END;
    static const AdLocationKeyword KEYWORD_IN_GAME;
    static const AdLocationKeyword KEYWORD_DEBUG_CONSOLE;

    static const std::array<const AdLocationKeyword*, 4> forced_locations;
    static const std::array<const AdLocationKeyword*, 4> soft_locations;
    /// All but the console's.
    static const std::array<const AdLocationKeyword*, 27> all_locations;
};

}
