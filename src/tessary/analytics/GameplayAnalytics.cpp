#include "tessary/analytics/GameplayAnalytics.h"

#include "engine/text/Numbers.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/analytics/AnalyticsWrapper.h"
#include "tessary/shared/progress/RefreshCount.h"
#include "tessary/shared/progress/SessionData.h"

namespace Tessary::Analytics {

using Quillory::SavedData;
using Shared::SessionData;
using Shared::SessionDataKeys;

namespace {

constexpr std::string_view COMBO_COINS_SAVE_DATA_KEY = "ComboCoinsCollected";

/// Counts up what is saved under a key.
int Add(const std::string& key, int count) {
    const int total = SavedData::GetInt(key, 0) + count;
    SavedData::SetInt(key, total);
    return total;
}

}

void GameplayAnalytics::Track(std::string_view category, std::string_view action, int number) {
    AnalyticsWrapper::TrackEvent(EVENT_NAME_GAMEPLAY, category, action, std::to_string(number), number);
}

void GameplayAnalytics::TrackFirstTime(std::string_view action) {
    AnalyticsWrapper::TrackGameplayTimeGroupEventOnce(EVENT_NAME_GAMEPLAY, EVENT_CATEGORY_FIRST_TIME, action);
}

void GameplayAnalytics::TrackPlayOption(std::string_view option) {
    AnalyticsWrapper::TrackEvent(EVENT_NAME_GAMEPLAY, "Play option", option);
}

void GameplayAnalytics::TrackLevelMapPlayOption(std::string_view option) {
    Track("Play option", option, Add("LevelMapPlayOptionUsage_" + std::string(option), 1));
}

void GameplayAnalytics::TrackLevelStarted(int level) {
    const std::string number = std::to_string(level);
    AnalyticsWrapper::TrackGameplayTimeGroupEventOnce(EVENT_NAME_GAMEPLAY, "Level started", number);

    const int refreshes = Shared::RefreshCount::Get();
    SessionData::SetEntry(SessionDataKeys::REFRESH_COUNT_AT_LEVEL_START, refreshes);
    Track("Level started (Refresh count)", number, refreshes);

    const double last = SessionData::GetEntry(SessionDataKeys::LAST_LEVEL_COMPLETED_TIME, -1.0);
    SessionData::RemoveEntry(SessionDataKeys::LAST_LEVEL_COMPLETED_TIME);
    if (last <= 0) return;
    const double between = engine::RoundToEven(SavedData::total_play_time - last, 3);
    AnalyticsWrapper::TrackEvent(EVENT_NAME_GAMEPLAY, "Time between levels", number,
                                 AnalyticsWrapper::GetTimeGroupString(between), between);
}

void GameplayAnalytics::TrackLevelCompleted(int level, double playTime, int attempts, int refreshesUsed,
                                            const UsedBoosters& boostersUsed) {
    const std::string number = std::to_string(level);
    if (!AnalyticsWrapper::TrackGameplayTimeGroupEventOnce(EVENT_NAME_GAMEPLAY, "Level completed", number))
        return;

    AnalyticsWrapper::TrackEvent(EVENT_NAME_GAMEPLAY, "Level completion time", number,
                                 AnalyticsWrapper::GetTimeGroupString(playTime), std::trunc(playTime));
    Track("Attempts to complete", number, attempts);
    Track("Refresh count (level completed)", number, refreshesUsed);
    TrackBoosters("Boosters count (level completed)", level, boostersUsed);
    TrackLevelEnded(level);

    const int completed = SessionData::GetEntry(SessionDataKeys::SESSION_COMPLETED_LEVELS, 0) + 1;
    Track("Session levels completed", std::to_string(SavedData::session_num), completed);
    SessionData::SetEntry(SessionDataKeys::SESSION_COMPLETED_LEVELS, completed);
    SessionData::SetEntry<double>(SessionDataKeys::LAST_LEVEL_COMPLETED_TIME, SavedData::total_play_time);
}

void GameplayAnalytics::TrackLevelFailed(int level, int refreshesUsed, const UsedBoosters& boostersUsed) {
    Track("Refresh count (level failed)", std::to_string(level), refreshesUsed);
    TrackBoosters("Boosters count (level failed)", level, boostersUsed);
    TrackLevelEnded(level);
}

void GameplayAnalytics::TrackLevelReturn(int level) {
    TrackLevelEnded(level);
}

void GameplayAnalytics::TrackLevelEnded(int level) {
    const int atStart = SessionData::GetEntry(SessionDataKeys::REFRESH_COUNT_AT_LEVEL_START, 0);
    SessionData::RemoveEntry(SessionDataKeys::REFRESH_COUNT_AT_LEVEL_START);
    Track("Level ended (Refresh count)", std::to_string(level), atStart);
}

void GameplayAnalytics::TrackBoosters(std::string_view category, int level,
                                      const UsedBoosters& boostersUsed) {
    for (const auto& [booster, count] : boostersUsed)
        AnalyticsWrapper::TrackEvent(EVENT_NAME_GAMEPLAY, category, std::to_string(level),
                                     engine::NameOf(booster), count);
}

void GameplayAnalytics::TrackCollectionPopupOpened() {
    TrackFirstTime("Pet collection opened");
}

void GameplayAnalytics::TrackCollectionViewTab(std::string_view tab, int openedCount) {
    AnalyticsWrapper::TrackEventOnce(EVENT_NAME_GAMEPLAY, "Collection view", std::string(tab) + " first time",
                                     {.label = std::to_string(openedCount), .value = openedCount});
}

void GameplayAnalytics::TrackSetUnlocked(int set) {
    AnalyticsWrapper::TrackEvent(EVENT_NAME_GAMEPLAY, EVENT_CATEGORY_SETS, "Set unlocked",
                                 "Set " + std::to_string(set));
}

void GameplayAnalytics::TrackSetClaimed(int set) {
    AnalyticsWrapper::TrackEvent(EVENT_NAME_GAMEPLAY, EVENT_CATEGORY_SETS, "Set claimed",
                                 "Set " + std::to_string(set));
}

void GameplayAnalytics::TrackCoinsSpend(std::string_view location, int coins) {
    TrackFirstTime("Coins spent");
    Track("Coins spent", location, coins);
}

void GameplayAnalytics::TrackComboCoins(int level, int coins) {
    const std::string action = "关卡 " + std::to_string(level);
    Track("Combo coins (level)", action, coins);
    Track("Combo coins (lifetime)", action, Add(std::string(COMBO_COINS_SAVE_DATA_KEY), coins));
}

void GameplayAnalytics::TrackAvatarSelection(std::string_view avatar) {
    AnalyticsWrapper::TrackEventOnce(EVENT_NAME_GAMEPLAY, "Avatar selection", avatar, {});
}

}
