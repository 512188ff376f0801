#include "quillory/base/ads/AdsPerMinuteTracker.h"

#include <gmock/gmock.h>

#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/Stage.h"
#include "quillory/ads/AdHand.h"
#include "quillory/base/saved_data/SavedData.h"

using namespace Quillory;
using engine::Preferences;

namespace {

class AdsPerMinute : public engine::Stage {
protected:
    /// A later start of a player who has played for so long.
    static void Return(int minutesPlayed, const char* record) {
        Preferences::Set("PlayerPref_has_backup", "1");
        Preferences::Set("total_play_time", std::to_string(minutesPlayed * 60));
        if (record) Preferences::Set("AdsPerMinute", record);
        SavedData::Init(false);
    }
    static std::string Saved() { return SavedData::GetJSON("AdsPerMinute", "nothing"); }
    /// From its first event on.
    static std::string Sent() {
        const auto log =
            engine::Files::Read(engine::DataFolder::Get() / "native/MobileAnalytics.log").value_or("");
        return log.substr(std::min(log.find("ads_in"), log.size()));
    }
};

}

TEST_F(AdsPerMinute, ReportsWhatWasWatchedUpToEachMark) {
    Return(61, "1|30|3|5|0");
    AdHand::own.rewarded_videos_shown = 1;
    for (int i = 0; i < 3; ++i) AdsPerMinuteTracker::Update();
    EXPECT_EQ(Sent(),
              "ads_in_60_mins\",\"{\\\"rewardedWatched\\\":6,\\\"interstitialWatched\\\":3,"
              "\\\"playableWatched\\\":0}\")\n");
    EXPECT_EQ(Saved(), "1|60|3|6|0");
}

TEST_F(AdsPerMinute, FollowsOnlyPlayersWhoBeganWithIt) {
    Return(61, nullptr);
    for (int i = 0; i < 3; ++i) AdsPerMinuteTracker::Update();
    EXPECT_EQ(Sent(), "");
    EXPECT_EQ(Saved(), "nothing");
}

TEST_F(AdsPerMinute, BeginsWithTheFirstRun) {
    AdsPerMinuteTracker::Update();
    EXPECT_FALSE(AdsPerMinuteTracker::IsEnabled()) << "there is no saved data yet";
    SavedData::Init(false);
    AdsPerMinuteTracker::Update();
    AdHand::own.interstitials_shown = 2;
    AdHand::own.interstitial_videos_shown = 1;
    AdsPerMinuteTracker::OnApplicationQuit();
    AdsPerMinuteTracker::OnApplicationQuit();
    EXPECT_EQ(Saved(), "1|0|3|0|0");
}
