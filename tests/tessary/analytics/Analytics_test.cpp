#include <gmock/gmock.h>

#include "engine/Stage.h"
#include "engine/text/Numbers.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/base/config/AppConfigData.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/analytics/AnalyticsWrapper.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/analytics/TotalGameplayTimeTracker.h"

namespace Tessary::Analytics {
namespace {

TEST(PlaytimeGroups, GrowWithTheTime) {
    struct Case {
        double seconds;
        double group;
        const char* clock;
        const char* minute;
    };
    for (const Case& expected : {Case{29, 0, "00:00:00", "00:01"},
                                 {45, 30, "00:00:30", "00:01"},
                                 {299, 270, "00:04:30", "00:05"},
                                 {300, 300, "00:05:00", "00:06"},
                                 {1499, 1440, "00:24:00", "00:25"},
                                 {3599, 3300, "00:55:00", "01:00"},
                                 {3600, 3600, "01:00:00", "01:01"},
                                 {86400, 86400, "00:00:00", "24:01"}}) {
        EXPECT_EQ(AnalyticsWrapper::GetTimeGroup(expected.seconds), expected.group) << expected.seconds;
        EXPECT_EQ(AnalyticsWrapper::GetTimeGroupString(expected.seconds), expected.clock) << expected.seconds;
        EXPECT_EQ(AnalyticsWrapper::GetMinuteGroupString(expected.seconds), expected.minute)
            << expected.seconds;
    }
    std::vector<double> checkpoints;
    for (double at = 240; at < 1700; at = AnalyticsWrapper::GetNextTimeGroup(at)) checkpoints.push_back(at);
    EXPECT_EQ(std::vector(checkpoints.begin(), checkpoints.begin() + 4),
              (std::vector<double>{240, 270, 300, 360}));
    EXPECT_EQ(checkpoints.back(), 1500);
    EXPECT_EQ(AnalyticsWrapper::GetNextTimeGroup(0), 30);
    EXPECT_EQ(AnalyticsWrapper::GetNextTimeGroup(18000), 21600);
}

/// Writes down the game's events and drops everything else.
class Recorder : public Quillory::IQuilPulseBaseListener {
public:
    explicit Recorder(std::vector<std::string>& events) : events(events) {}

    void TrackCustomEvent(const Quillory::CustomEvent& event, const engine::Callback<int>&) override {
        EXPECT_EQ(event.eventName, "Gameplay");
        events.push_back(event.category + " | " + event.action + " | " + event.label + " | " +
                         (event.value ? engine::NumberText(*event.value) : ""));
    }

private:
    std::vector<std::string>& events;
};

class AnalyticsTest : public engine::Stage {
protected:
    AnalyticsTest() {
        Quillory::SavedData::Init(false);
        Quillory::QuilPulseListener::SetListener(std::make_unique<Recorder>(events));
    }
    std::vector<std::string> Taken() { return std::exchange(events, {}); }

    std::vector<std::string> events;
};

using testing::ElementsAre;
using testing::StartsWith;

TEST_F(AnalyticsTest, ALevelIsCompletedOnce) {
    GameplayAnalytics::TrackLevelStarted(3);
    EXPECT_THAT(Taken(),
                ElementsAre(StartsWith("Level started | 3"), "Level started (Refresh count) | 3 | 0 | 0"));

    GameplayAnalytics::TrackLevelCompleted(3, 75.5, 2, 1, {{BoosterType::Fish, 2}});
    EXPECT_THAT(
        Taken(),
        ElementsAre(StartsWith("Level completed | 3"), "Level completion time | 3 | 00:01:00 | 75",
                    "Attempts to complete | 3 | 2 | 2", "Refresh count (level completed) | 3 | 1 | 1",
                    "Boosters count (level completed) | 3 | Fish | 2",
                    "Level ended (Refresh count) | 3 | 0 | 0", "Session levels completed | 1 | 1 | 1"));
    GameplayAnalytics::TrackLevelCompleted(3, 75.5, 2, 1, {});
    EXPECT_TRUE(Taken().empty());
}

TEST_F(AnalyticsTest, ComboCoinsAddUpOverTheLifetime) {
    GameplayAnalytics::TrackComboCoins(2, 5);
    Taken();
    GameplayAnalytics::TrackComboCoins(3, 4);
    EXPECT_THAT(Taken(), ElementsAre("Combo coins (level) | 关卡 3 | 4 | 4",
                                     "Combo coins (lifetime) | 关卡 3 | 9 | 9"));
}

TEST_F(AnalyticsTest, PlayTimeCheckpointsGoOnFromTheLastOne) {
    Quillory::SavedData::SetDouble(TotalGameplayTimeTracker::LAST_TRACKED_PLAYTIME_KEY, 270);
    root.Add<TotalGameplayTimeTracker>();
    engine::Time::SetScale(370);
    RunFor(1);
    EXPECT_THAT(Taken(), ElementsAre(StartsWith("Total playtime |  | 00:05:00"),
                                     StartsWith("Total playtime |  | 00:06:00")));
}

TEST(OnboardingNumbers, AreSpelledAsReported) {
    for (const auto& [number, text] : {std::pair{1, "1st"}, {2, "2nd"}, {3, "3rd"}, {4, "4th"}, {21, "21th"}})
        EXPECT_EQ(OnboardingAnalytics::GetNumber(number), text);
    EXPECT_THROW(OnboardingAnalytics::GetNumber(0), std::out_of_range);
}

}
}
