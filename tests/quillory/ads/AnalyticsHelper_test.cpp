#include "quillory/base/ads/AnalyticsHelper.h"

#include <gmock/gmock.h>

#include "engine/files/Preferences.h"
#include "engine/Stage.h"
#include "engine/text/DateTime.h"
#include "quillory/base/ads/AdServices.h"
#include "quillory/base/saved_data/SavedData.h"

using namespace Quillory;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> heard;

class Tracker : public IOnTrackAdImpressionEvent, public IOnTrackAdDayImpressionEvents {
public:
    explicit Tracker(AnalyticsHelper::Trackers flag) : flag(flag) {}
    AnalyticsHelper::Trackers GetTracker() const override { return flag; }
    void TrackAdImpressionEvent(const AdImpression& ad) override {
        heard.push_back(std::to_string(flag) + " " + ad.ad_network_title + " " + ad.ad_type + " " +
                        ad.ad_impression_count + " " + ad.keyword);
        if (ad.impression_data) throw std::runtime_error("no connection");
    }
    void TrackAdDayImpressionEvents(int days, const AdImpression&) override {
        heard.push_back(std::to_string(flag) + " day " + std::to_string(days));
    }

private:
    AnalyticsHelper::Trackers flag;
};

class AdImpressions : public engine::Stage {
protected:
    AdImpressions() {
        heard.clear();
        for (const auto flag : {AnalyticsHelper::singular, AnalyticsHelper::quilpulse}) {
            const auto tracker = std::make_shared<Tracker>(flag);
            AnalyticsHelper::onTrackAdImpressionEvents.push_back(tracker);
            if (flag == AnalyticsHelper::singular)
                AnalyticsHelper::onTrackAdDayImpressionEvents.push_back(tracker);
        }
        AdServices::OnAdImpression.Add(engine::Forever, [] { heard.push_back("impression"); });
        place.keyword = AdLocation::KEYWORD_START;
    }
    /// A player who came so many hours ago.
    static void FirstLaunch(double hoursAgo) {
        SavedData::Clear();
        engine::Preferences::Set("PlayerPref_has_backup", "1");
        engine::Preferences::Set(
            "first_launch_timestamp",
            std::to_string(static_cast<std::int64_t>(engine::DateTime::UtcNow().ToUnix() - hoursAgo * 3600)));
        SavedData::Init(true);
    }
    std::vector<std::string> Track(const std::string& event, const std::string& type, int trackers = 7,
                                   const ImpressionData* data = nullptr) {
        heard.clear();
        AnalyticsHelper::TrackAdImpressions(
            event, &place, {.ad_network_title = "Net", .ad_type = type, .impression_data = data}, trackers);
        return heard;
    }
    AdLocation place;
};

}

TEST_F(AdImpressions, ReachTheTrackersThatAreMeant) {
    EXPECT_THAT(Track("show", "video"),
                ElementsAre("2 Net video 0 start", "4 Net video 0 start", "impression"));
    EXPECT_THAT(Track("show", "video", 2), ElementsAre("2 Net video 0 start", "impression"));
    EXPECT_THAT(Track("show", "banner", 4), ElementsAre("4 Net banner 0 start"));
    EXPECT_THAT(Track("show", "panel"), IsEmpty());
    EXPECT_THAT(Track("click", "video"), IsEmpty());
    const ImpressionData data;
    EXPECT_THAT(Track("show", "video", 7, &data), ElementsAre("2 Net video 0 start"))
        << "it failed, and nobody minds";
}

TEST_F(AdImpressions, AreCountedByDaysSinceTheFirstLaunch) {
    FirstLaunch(23);
    EXPECT_THAT(Track("show", "banner", 2), ElementsAre("2 Net banner 0 start", "2 day 0"));
    FirstLaunch(25);
    EXPECT_THAT(Track("show", "banner", 2), ElementsAre("2 Net banner 0 start", "2 day 1"));
}

TEST_F(AdImpressions, AreCountedAnewWhenTheSavedNumberIsNone) {
    SavedData::Init(false);
    SavedData::Init(false);
    for (const auto& [saved, next] : {std::pair("many", 1), std::pair("2147483647", 2147483647)}) {
        SavedData::SetString(AnalyticsHelper::TOTAL_ADS_SHOWED_SAVE_KEY, saved);
        EXPECT_NO_THROW(AnalyticsHelper::IncreaseAdImpressionCounter());
        EXPECT_EQ(SavedData::GetInt(AnalyticsHelper::TOTAL_ADS_SHOWED_SAVE_KEY, 0), next);
    }
}

TEST(AnalyticsHelper, KnowsHowAUrlGoesOn) {
    EXPECT_EQ(AnalyticsHelper::GetStartOfQueryParameter("https://a.invalid/b"), "?");
    EXPECT_EQ(AnalyticsHelper::GetStartOfQueryParameter("https://a.invalid/b?"), "");
    EXPECT_EQ(AnalyticsHelper::GetStartOfQueryParameter("https://a.invalid/b?c=1"), "&");
}
