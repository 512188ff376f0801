#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tessary/shared/world/BoosterType.h"

namespace Tessary::Analytics {

/// Boosters of a level and how often each was used, in the order of their first use.
using UsedBoosters = std::vector<std::pair<BoosterType, int>>;

/// What happens in play, as it is reported.
class GameplayAnalytics {
public:
    static constexpr std::string_view EVENT_NAME_GAMEPLAY = "Gameplay";
    static constexpr std::string_view EVENT_CATEGORY_FIRST_TIME = "First time";
    static constexpr std::string_view EVENT_CATEGORY_SETS = "Sets";

    /// Once on a device for each action.
    static void TrackFirstTime(std::string_view action);
    static void TrackPlayOption(std::string_view option);
    static void TrackLevelMapPlayOption(std::string_view option);

    static void TrackLevelStarted(int level);
    /// Only the first completion of a level counts. `playTime` in seconds.
    static void TrackLevelCompleted(int level, double playTime, int attempts, int refreshesUsed,
                                    const UsedBoosters& boostersUsed);
    static void TrackLevelFailed(int level, int refreshesUsed, const UsedBoosters& boostersUsed);
    /// Gone home from a level.
    static void TrackLevelReturn(int level);

    static void TrackCollectionPopupOpened();
    static void TrackCollectionViewTab(std::string_view tab, int openedCount);
    static void TrackSetUnlocked(int set);
    static void TrackSetClaimed(int set);
    static void TrackCoinsSpend(std::string_view location, int coins);
    static void TrackComboCoins(int level, int coins);
    static void TrackAvatarSelection(std::string_view avatar);

private:
    static void Track(std::string_view category, std::string_view action, int number);
    static void TrackBoosters(std::string_view category, int level, const UsedBoosters& boostersUsed);
    static void TrackLevelEnded(int level);
};

}
