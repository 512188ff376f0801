#include "quillory/base/ads/AdLocation.h"

#include <algorithm>
#include <span>

namespace Quillory {

namespace {

bool Has(std::span<const AdLocationKeyword* const> locations, std::string_view keyword) {
    return std::ranges::any_of(
        locations, [&](const AdLocationKeyword* location) { return location->keyword == keyword; });
}

}

const AdLocationKeyword AdLocation::KEYWORD_START{"start"};
const AdLocationKeyword AdLocation::KEYWORD_BETWEEN_SCENES{"between_scenes"};
const AdLocationKeyword AdLocation::KEYWORD_MOVIE_THEATER{"movie_theater"};
const AdLocationKeyword AdLocation::KEYWORD_SCENE_BANNER{"scene_banner"};
const AdLocationKeyword AdLocation::KEYWORD_BRANCH_END{"forced"};
const AdLocationKeyword AdLocation::KEYWORD_PURCHASE_BRANCH{"purchase_branch"};
const AdLocationKeyword AdLocation::KEYWORD_PURCHASE_UNLOCK_ALL{"purchase_unlock_all"};
const AdLocationKeyword AdLocation::KEYWORD_PURCHASE_TIME_LIMIT{"purchase_time_limit"};
const AdLocationKeyword AdLocation::KEYWORD_DRESS_UP_ITEM{"dressup_item"};
const AdLocationKeyword AdLocation::KEYWORD_DECORATE_ITEM{"decorate_item"};
const AdLocationKeyword AdLocation::KEYWORD_DRAWING_COLOR{"drawing_color"};
const AdLocationKeyword AdLocation::KEYWORD_DRAWING_ITEM{"drawing_item"};
const AdLocationKeyword AdLocation::KEYWORD_MAIN_MAP_PANEL{"main_map_panel"};
const AdLocationKeyword AdLocation::KEYWORD_MAP_PANEL{"map_panel"};
const AdLocationKeyword AdLocation::KEYWORD_START_PANEL{"start_panel"};
const AdLocationKeyword AdLocation::KEYWORD_PURCHASE_LIVE{"purchase_live"};
const AdLocationKeyword AdLocation::KEYWORD_INCREASE_STATUS{"increase_status"};
const AdLocationKeyword AdLocation::KEYWORD_DRAG_ITEM{"drag_and_drop_item"};
const AdLocationKeyword AdLocation::KEYWORD_REWARD_COINS{"reward_coins"};
const AdLocationKeyword AdLocation::KEYWORD_DOUBLE_COINS{"double_coins"};
const AdLocationKeyword AdLocation::KEYWORD_TOOL_UNLOCK{"tool_unlock"};
const AdLocationKeyword AdLocation::KEYWORD_NOT_ENOUGH_COINS{"not_enough_coins"};
const AdLocationKeyword AdLocation::KEYWORD_TIMED_GIFT{"timed_gift"};
const AdLocationKeyword AdLocation::KEYWORD_CUSTOM_MORE_APPS{"custom_more_apps"};
const AdLocationKeyword AdLocation::KEYWORD_WATCH_AD_BUTTON{"watch_ad_button"};
const AdLocationKeyword AdLocation::KEYWORD_BRANCH_START_END{"branch_start_end"};
const AdLocationKeyword AdLocation::KEYWORD_IN_GAME{"in_game"};
const AdLocationKeyword AdLocation::KEYWORD_DEBUG_CONSOLE{"debug_console"};

const std::array<const AdLocationKeyword*, 4> AdLocation::forced_locations{
    &KEYWORD_START, &KEYWORD_BETWEEN_SCENES, &KEYWORD_BRANCH_END, &KEYWORD_BRANCH_START_END};
const std::array<const AdLocationKeyword*, 4> AdLocation::soft_locations{
    &KEYWORD_START_PANEL, &KEYWORD_MAIN_MAP_PANEL, &KEYWORD_MAP_PANEL, &KEYWORD_MOVIE_THEATER};
const std::array<const AdLocationKeyword*, 27> AdLocation::all_locations{
    &KEYWORD_START,
    &KEYWORD_BETWEEN_SCENES,
    &KEYWORD_MOVIE_THEATER,
    &KEYWORD_SCENE_BANNER,
    &KEYWORD_BRANCH_END,
    &KEYWORD_PURCHASE_BRANCH,
    &KEYWORD_PURCHASE_UNLOCK_ALL,
    &KEYWORD_PURCHASE_TIME_LIMIT,
    &KEYWORD_DRESS_UP_ITEM,
    &KEYWORD_DECORATE_ITEM,
    &KEYWORD_DRAWING_COLOR,
    &KEYWORD_DRAWING_ITEM,
    &KEYWORD_MAIN_MAP_PANEL,
    &KEYWORD_MAP_PANEL,
    &KEYWORD_START_PANEL,
    &KEYWORD_PURCHASE_LIVE,
    &KEYWORD_INCREASE_STATUS,
    &KEYWORD_DRAG_ITEM,
    &KEYWORD_REWARD_COINS,
    &KEYWORD_DOUBLE_COINS,
    &KEYWORD_TOOL_UNLOCK,
    &KEYWORD_NOT_ENOUGH_COINS,
    &KEYWORD_TIMED_GIFT,
    &KEYWORD_CUSTOM_MORE_APPS,
    &KEYWORD_WATCH_AD_BUTTON,
    &KEYWORD_BRANCH_START_END,
    &KEYWORD_IN_GAME,
};

bool AdLocation::IsLocationForced(std::string_view keyword) {
    return Has(forced_locations, keyword);
}

bool AdLocation::IsLocationSoft(std::string_view keyword) {
    return Has(soft_locations, keyword);
}

}
