#include "tessary/analytics/TotalGameplayTimeTracker.h"

#include "engine/time/Time.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/analytics/AnalyticsWrapper.h"
#include "tessary/analytics/GameplayAnalytics.h"

namespace Tessary::Analytics {

using Quillory::SavedData;

namespace {
const engine::Registered<TotalGameplayTimeTracker> registered{"TotalGameplayTimeTracker"};
Quillory::Saved<double> lastTracked{std::string(TotalGameplayTimeTracker::LAST_TRACKED_PLAYTIME_KEY)};
}

void TotalGameplayTimeTracker::OnWake() {
    if (SavedData::initialized) InitializeFromData();
}

void TotalGameplayTimeTracker::InitializeFromData() {
    gameplayTime += SavedData::total_play_time;
    currentTimeGroup = lastTracked;
    nextTimeGroup = AnalyticsWrapper::GetNextTimeGroup(currentTimeGroup);
    initialized = true;
}

void TotalGameplayTimeTracker::OnUpdate() {
    gameplayTime += engine::Time::Delta();
    if (!initialized) {
        if (!SavedData::initialized) return;
        InitializeFromData();
    }
    while (gameplayTime >= nextTimeGroup) {
        currentTimeGroup = nextTimeGroup;
        nextTimeGroup = AnalyticsWrapper::GetNextTimeGroup(currentTimeGroup);
        AnalyticsWrapper::TrackEvent(GameplayAnalytics::EVENT_NAME_GAMEPLAY, "Total playtime", {},
                                     AnalyticsWrapper::GetTimeGroupString(currentTimeGroup),
                                     AnalyticsWrapper::GetGameplayTimeTrunc());
        lastTracked = currentTimeGroup;
    }
}

}
