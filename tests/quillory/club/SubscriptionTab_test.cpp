#include "engine/ui/Label.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/analytics/SubscriptionABTesting.h"
#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/ClubStage.h"
#include "quillory/club/config/LocalOverrides.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ClubForDevelopers : public ClubStage {
protected:
    static std::string TextOf(const engine::SceneObject& object) {
        return std::string(object.Get<engine::Label>().GetText());
    }
};

}

TEST_F(ClubForDevelopers, TheTabSwitchesOverridesAndTellsWhoIsSignedIn) {
    SavedData::SetInt("subscription_override", 2);
    engine::SceneObject& tab =
        engine::Instantiate(engine::Templates::Load("club/developers/console-tab"), &page);
    AuthenticationData::pseudo_id = "qc-1";
    RunFrames(2);
    EXPECT_THAT(TextOf(*Find("Account")),
                HasSubstr("LOCAL_GOOGLE_PLAY\nAuthentication Data:\n>Signed in: False\n"));
    EXPECT_THAT(TextOf(*Find("Account")), HasSubstr(">Pseudo ID: qc-1\n"));

    EXPECT_EQ(TextOf(*Find("Text")), "Disabled");
    for (const char* expected : {"Enabled", "Disabled"}) {
        TapOn("Switch");
        EXPECT_EQ(TextOf(*Find("Text")), expected);
        EXPECT_EQ(LocalOverrides::IsOn("override"), expected == std::string("Enabled"));
    }
    tab.Destroy();
}

TEST_F(ClubForDevelopers, ThePhonesAnalyticsGetWhatTheQuotasLeave) {
    std::vector<std::string> sent;
    SubscriptionFirebaseAnalytics::OnEvent.Add(engine::Forever,
                                               [&](const std::string& name, const auto& parameters) {
                                                   sent.push_back(name);
                                                   for (const auto& [key, value] : parameters)
                                                       sent.back() += " " + key + "=" + value;
                                               });
    const auto open = [] {
        SubscriptionFirebaseAnalytics::OnUserOpenSubscriptionPanel(SubscriptionButtonPlacement::intro, "sky");
    };
    open();
    SubscriptionDataConfig::eventsConfig =
        SubscriptionEventsConfig{{{"opened_subscription_panel", false, 9, {}},
                                  {"opened_subscription_panel", true, 2, {}},
                                  {"tap", true, 5, {{"once", true, 1}}}}};
    EXPECT_THAT(sent, ElementsAre()) << "the configuration is not there yet";
    SubscriptionDataConfig::settings.emplace();
    const double start = engine::Time::RealNow();
    while (sent.empty() && engine::Time::RealNow() < start + 5) RunFrames(1);
    open();
    open();
    for (const char* step : {"once", "once", "never", ""})
        SubscriptionFirebaseAnalytics::TrackEvent("tap", step, {{"key", "value"}});
    const std::string opened = "opened_subscription_panel placement=intro sub_placement=sky";
    EXPECT_THAT(sent, ElementsAre(opened, opened, "tap event_type=once key=value", "tap key=value"));
}

TEST_F(ClubForDevelopers, ItsOwnTestIsAnnouncedOnceInTheLifeOfAnInstall) {
    int announced = 0;
    SubscriptionFirebaseAnalytics::TrackedEvent.Add(engine::Forever,
                                                    [&](const std::string&) { ++announced; });
    SubscriptionABTesting::Init();
    ABTesting::test_id = 7;
    ABTesting::state = ABTesting::STATE_ENABLED;
    EXPECT_EQ(announced, 0);
    SubscriptionABTesting::Setup(8, "club_test");
    EXPECT_EQ(announced, 0);
    SubscriptionABTesting::Setup(7, "club_test");
    SubscriptionABTesting::Setup(7, "club_test");
    EXPECT_EQ(announced, 1);
}

}
