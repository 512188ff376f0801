#include "quillory/analytics/service/DefaultEvents.h"

#include "engine/input/Touch.h"
#include "quillory/analytics/events/DefaultEventsTracker.h"
#include "quillory/analytics/events/FPSTrackerListener.h"
#include "quillory/analytics/events/QuilPulseAdTracker.h"
#include "quillory/analytics/ServiceStage.h"
#include "quillory/base/ads/AdLocation.h"
#include "quillory/base/ads/AnalyticsHelper.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/native_tools/InstallTrackerData.h"

namespace Quillory::QuilPulsePackage {

using Events = DefaultEvents;

namespace {

class DefaultEventsOfTheService : public ServiceStage {
protected:
    DefaultEventsOfTheService() { ABTesting::state = ABTesting::STATE_DISABLED; }

    /// Names and parameters of all that came, but for the arrival of the configuration. Requests overtake
    /// each other.
    std::vector<std::string> Arrived(std::size_t count) {
        std::vector<std::string> events;
        RunUntil([&] {
            events.clear();
            for (const engine::Json& request : publisher.Received("/analytics/events")) {
                const engine::Json body = engine::Json::Parse(request.Find("body")->AsText());
                for (const engine::Json& record : body.Find("records")->AsList()) {
                    const engine::Json* parameters = record.Find("value")->Find("ep");
                    events.push_back(record.Find("value")->Find("ev")->AsText() +
                                     (parameters ? " " + parameters->Write() : ""));
                }
            }
            std::erase_if(events,
                          [](const std::string& event) { return event.starts_with("quilpulse_config"); });
            return events.size() >= count;
        });
        return events;
    }
};

AppConfigAd Campaign(int id) {
    AppConfigAd ad;
    ad.campaign_id = id;
    ad.type = "video";
    return ad;
}

}

TEST_F(DefaultEventsOfTheService, HaveTheseNamesAndParameters) {
    InstallTrackerData install;
    install.timestamp = 1700000000;
    install.keyword = "more_apps";
    install.source = "com.bramblekin.farm;1002003;0;5";
    install.target = "com.quillory.app.quilspark";
    install.referrer = "a \"b\"";
    const ImpressionData data{.ad_source = "S", .currency = "EUR", .value = 0.00000123};
    const AppConfigAd ads[] = {Campaign(5), Campaign(7), {}, {}};

    const std::vector<std::pair<std::function<void()>, std::string>> cases{
        {[] { Events::TrackFirstOpen(); }, "first_open"},
        {[] { Events::TrackAppOpen(); }, "app_open"},
        {[] { Events::TrackSessionStart(); }, "session_start"},
        {[] { Events::TrackGameplayTime(12.9); }, R"(gameplay_time {"t":"0","c":"12"})"},
        {[] { Events::TrackPingEvent(61.5); }, R"(ping {"t":"0","c":"61"})"},
        {[] { Events::TrackFPS(60, 58, 59); }, R"(fps {"t":"60","sf":"58","mf":"59"})"},
        {[] { Events::TrackLocationFPS("Dollhouse", 57); }, R"(fps_location {"n":"Dollhouse","f":"57"})"},
        {[] { Events::TrackPageView("HexGame", 3); }, R"(page_view {"l":"HexGame","t":"3"})"},
        {[&] { Events::TrackInstall(install); },
         R"(crosspromo_install {"t":"1700000000","k":"more_apps","sa":"com.bramblekin.farm",)"
         R"("ta":"com.quillory.app.quilspark","r":"a \"b\"","sabv":"5","sv":"1002003"})"},
        {[] { Events::TrackConfigLoaded("cached", 12); }, R"(app_config {"u":"cached","t":"12"})"},
        {[] { Events::TrackVezarureConfigLoaded("u", 13); }, R"(vezarure_config {"u":"u","t":"13"})"},
        {[] { Events::TrackAdLoaded({"QuilAds", "video", 5, 2, false, "no \"fill\""}); },
         R"(ad_load {"t":"5","s":"0","e":"no \"fill\"","a":"2","n":"QuilAds","f":"video"})"},
        {[] { Events::TrackAdLoaded({"QuilAds", "video", 5, 1, true, {}}); },
         R"(ad_load {"t":"5","s":"1","a":"1","n":"QuilAds","f":"video"})"},
        {[] { Events::TrackAdFinishedEvent({"N", "S", "F", "L"}); },
         R"(ad_finished {"n":"N","s":"S","f":"F","l":"L"})"},
        {[] { Events::TrackAdClickEvent({"N", {}, "F", "L"}); }, R"(ad_click {"n":"N","f":"F","l":"L"})"},
        {[&] { Events::TrackAdMisconfigurationEvent("start_panel", ads); },
         R"(ad_misconfiguration {"l":"start_panel","ta":"4","acd":"5;7;hasNullCampaign;"})"},
        {[] { Events::TrackAdMisconfigurationEvent("start_panel", {}); },
         R"(ad_misconfiguration {"l":"start_panel","ta":"0"})"},
        {[&] { Events::TrackAdImpression({"N", "F", "9", "L", &data}, 2); },
         R"(ad_impression {"n":"N","s":"S","f":"F","i":"2","t":"9","st":"0","tt":"0","l":"L","r":"0.00000123","c":"EUR"})"},
        {[] { Events::TrackAdImpression({"N", "F", "9", "L"}, 2); },
         R"(ad_impression {"n":"N","f":"F","i":"2","t":"9","st":"0","tt":"0","l":"L"})"},
        {[] { Events::TrackVezaRureEvent({"1", "2", "3", "4", "5", "6"}); },
         R"(qcb {"p":"1","sp":"2","pl":"3","a":"4","c":"5","l":"6"})"},
        {[] { Events::TrackVezaRureEventA({"1", "2", "3", "4", "5", "6"}); },
         R"(qcb_a {"p":"1","sp":"2","pl":"3","a":"4","c":"5","l":"6"})"},
        {[] { Events::TrackVezaRureAgeFeedback("3-5", 2); },
         R"(vezarure_age_feedback {"ag":"3-5","sc":"2"})"},
    };
    for (const auto& [track, expected] : cases) track();
    Start();
    const auto events = Arrived(cases.size());
    ASSERT_GE(events.size(), cases.size()) << log;
    for (std::size_t i = 0; i < cases.size(); ++i) EXPECT_EQ(events[i], cases[i].second);
}

TEST_F(DefaultEventsOfTheService, TellHowTheRunBegan) {
    publisher.Plan("/analytics/api", "late", {{"seconds", "0.2"}});
    Start();
    DefaultEventsTracker::Init();
    const auto tap = [](int times) {
        for (int i = 0; i < times; ++i) {
            engine::Touches::Press(1, {10, 10});
            RunFrames(3);
            engine::Touches::Release(1);
            RunFrames(3);
        }
    };
    tap(2);  // counts, though nobody knows the configuration yet
    ASSERT_TRUE(RunUntil(&QuilPulseWrapper::IsInitialized)) << log;
    RunFor(6);
    EXPECT_THAT(Arrived(2), testing::ElementsAre("first_open", "app_open"));
    tap(1);
    engine::Frame::Pause(true);
    engine::Frame::Pause(false);
    EXPECT_THAT(Arrived(4), testing::UnorderedElementsAre("first_open", "app_open", "session_start",
                                                          testing::StartsWith("gameplay_time")));
}

TEST(PingRange, IsTheFirstThatFitsTheTotalPlayTime) {
    EventConfig config;
    config.pr = {{"often", "1"}, {"0-600", "60"}, {"600-100000", "300"}, {"0-x", "5"}, {"0-100000", "soon"}};
    for (const auto& [playTime, expected] :
         {std::pair{61.0, 60}, {60.0, -1}, {659.0, 60}, {1000.0, 300}, {1e6, -1}})
        EXPECT_EQ(DefaultEventsTracker::GetPingRange(config, playTime), expected) << playTime;
}

TEST(EventSettings, AreReadTolerantly) {
    EventConfig config;
    config.pr = {{"clicks", "4"}, {"word", "four"}, {"length", "2,5"},
                 {"yes", "TRUE"}, {"no", "yes"},    {"clicks", "9"}};
    EXPECT_EQ(config.GetInt("clicks", 3), 4);
    EXPECT_EQ(config.GetInt("word", 3), 3);
    EXPECT_EQ(config.GetInt("missing", 3), 3);
    EXPECT_EQ(config.GetFloat("length", 5), 2.5f);
    EXPECT_EQ(config.GetFloat("missing", 5), 5);
    EXPECT_TRUE(config.GetBool("yes"));
    EXPECT_FALSE(config.GetBool("no"));
}

/// The marks of the publisher's configuration begin 60;300.
TEST_F(DefaultEventsOfTheService, ReportTheFrameRateAtItsMarks) {
    FPSTrackerListener listener;
    EXPECT_FALSE(listener.CanSendEvent());
    Start();
    ASSERT_TRUE(RunUntil(&QuilPulseWrapper::IsInitialized)) << log;
    for (int second = 60; second <= 360; second += 60)
        if (listener.CanSendEvent()) listener.Track(second, 60, second / 60);
    EXPECT_THAT(Arrived(2), testing::UnorderedElementsAre(R"(fps {"t":"60","sf":"60","mf":"1"})",
                                                          R"(fps {"t":"300","sf":"60","mf":"5"})"));
}

}
