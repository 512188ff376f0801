#include <gmock/gmock.h>

#include <thread>

#include "engine/files/Files.h"
#include "engine/native/Native.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"
#include "quillory/analytics/attribution/AttributionSdk.h"
#include "quillory/analytics/attribution/SingularAdTracking.h"
#include "quillory/analytics/attribution/SingularWrapper.h"
#include "quillory/analytics/mobile/FirebaseAdTrackingListener.h"
#include "quillory/analytics/mobile/FirebaseWrapper.h"
#include "quillory/base/ads/AdLocation.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/config/GoogleAnalytics.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/config/ConfigHands.h"

namespace Quillory {

using testing::HasSubstr;
using testing::Not;

namespace {

class Sdks : public engine::Stage {
protected:
    Sdks() {
        SavedData::Init(false);
        ConfigHand::own.info.emplace().country = "LT";
        ConfigHand::own.settings.emplace().ga_disabled_countries = "us;de";
    }
    /// What an SDK was told, line by line, since the last question.
    std::string Calls(const std::string& nativeClass) {
        const std::string all =
            engine::Files::Read(engine::DataFolder::Get() / "native" / (nativeClass + ".log")).value_or("");
        std::size_t& seen = read[nativeClass];
        return all.substr(std::exchange(seen, all.size()));
    }
    static void ShowAd(const ImpressionData* data, int count) {
        SavedData::SetInt(AnalyticsHelper::TOTAL_ADS_SHOWED_SAVE_KEY, count);
        const AdLocation location;
        AnalyticsHelper::TrackAdImpressions(
            "show", &location, {.ad_network_title = "Net", .ad_type = "video", .impression_data = data},
            AnalyticsHelper::ALL_TRACKERS);
    }
    static ImpressionData Revenue() {
        return {.ad_placement = "place",
                .ad_platform = "platform",
                .ad_source = "source",
                .currency = "eur",
                .value = 0.25};
    }

private:
    std::map<std::string, std::size_t> read;
};

/// Answers when the test says so, from a thread of its own.
class LateMobileAnalytics : public engine::NativeObject {
public:
    static inline std::shared_ptr<NativeObject> listener;
    LateMobileAnalytics() {
        Method("logEvent", [](std::string, std::string) {});
        Method("setAnalyticsCollectionEnabled", [](bool) {});
        Method("checkAndFixDependencies", [](std::shared_ptr<NativeObject> asking) { listener = asking; });
    }
    static void Answer(const std::string& status) {
        std::thread([&] { listener->Call("onChecked", status); }).join();
    }
};

}

TEST_F(Sdks, MobileAnalyticsHearsWhatHappenedBeforeItStarted) {
    const engine::RegisteredNative<LateMobileAnalytics> late{"MobileAnalytics"};
    FirebaseAdTrackingListener::Init();
    root.Add<FirebaseWrapper>();
    RunFor(2);
    const ImpressionData revenue = Revenue();
    ShowAd(&revenue, 10);
    EXPECT_THAT(Calls("MobileAnalytics"),
                testing::AllOf(HasSubstr("ad_impression"), HasSubstr("EUR"), Not(HasSubstr("ad_finished"))));

    LateMobileAnalytics::Answer("Available");
    RunFor(3);
    EXPECT_FALSE(FirebaseWrapper::is_initialized());  // the app's configuration is not there yet
    AppConfig::state = AppConfig::STATE_LOADED;
    RunFor(2);
    EXPECT_TRUE(FirebaseWrapper::is_initialized());
    const auto event = [](const std::string& name, const std::string& parameters) {
        return "logEvent(\"" + name + "\"," + engine::Json(parameters).Write() + ")\n";
    };
    EXPECT_EQ(Calls("MobileAnalytics"),
              "setAnalyticsCollectionEnabled(true)\n" +
                  event("ad_finished", R"({"ad_network":"Net","ad_type":"video","finished_count":"10",)"
                                       R"("ad_platform":"platform","ad_source":"source","ad_unit_name":"",)"
                                       R"("ad_format":"","currency":"USD","revenue":0.25})") +
                  event("ad_finished_10", "{}") + event("ad_impression_day", R"({"day":"0"})") +
                  event("ad_finished_24h_10", "{}"));
}

TEST_F(Sdks, MobileAnalyticsCollectsOnlyWhereItMay) {
    struct Case {
        const char* country;
        const char* disabled;
        bool isDisabled;
        bool expected;
    };
    for (const Case& player : {Case{"DE", "us;de", false, false},
                               {"LT", "us;de", false, true},
                               {"LT", "", false, false},
                               {"LT", "us;de", true, false},
                               {"E", "us;de", false, true}}) {
        ConfigHand::own.info->country = player.country;
        ConfigHand::own.settings->ga_disabled_countries = player.disabled;
        ConfigHand::own.settings->ga_disabled = player.isDisabled;
        EXPECT_EQ(GoogleAnalytics::CanSendEvent(), player.expected)
            << player.country << " " << player.disabled;
    }
    for (const auto& [currency, expected] :
         {std::pair{"eur", "EUR"}, {"XYZ", "USD"}, {"", "USD"}, {"ZMW", "ZMW"}})
        EXPECT_EQ(FirebaseAdTrackingListener::GetFirebaseCurrency(currency), expected);
}

TEST_F(Sdks, AttributionStartsWithTheKeysOfTheConfiguration) {
    root.Add<AttributionSdk>();
    root.Add<SingularWrapper>();
    SingularWrapper::AddInitEvent();
    SingularAdTracking::Init();
    std::vector<int> values;
    AttributionSdk::OnConversionValueUpdated.Add(&root, [&](int value) { values.push_back(value); });
    ShowAd(nullptr, 10);
    EXPECT_EQ(Calls("com.attribution.Sdk"), "");

    ConfigHand::own.settings->singular_api_key = "the-key";
    ConfigHand::own.settings->singular_api_secret = "the-secret";
    AppConfig::OnConfigInitialized();
    EXPECT_TRUE(SingularWrapper::is_initialized());
    const std::string started = Calls("com.attribution.Sdk");
    EXPECT_THAT(started,
                testing::MatchesRegex(
                    "setSessionTimeout\\(43200\\)\nisAllTrackingStopped\\(\\)\n"
                    "setGlobalProperty\\(\"ram\",\"[0-9]+\",true\\)\nlimitDataSharing\\(true\\)\n"
                    "trackingUnder13\\(\\)\ninit\\(object\\)\nevent\\(\"app_open\",\"\\{\\}\"\\)\n"));
    engine::FinishBackgroundWork();
    RunFor(4.5);
    EXPECT_EQ(values, std::vector{1});
    EXPECT_EQ(Calls("com.attribution.Sdk"), "");
    RunFor(1);
    EXPECT_EQ(Calls("com.attribution.Sdk"), "event(\"first_open\",\"{}\")\n");

    const ImpressionData revenue = Revenue();
    ShowAd(&revenue, 20);
    const std::string shown = Calls("com.attribution.Sdk");
    EXPECT_THAT(shown,
                testing::AllOf(HasSubstr("event(\"ad_finished\""), HasSubstr("event(\"ad_finished_20\""),
                               HasSubstr("event(\"ad_finished_24h_20\"")));
    EXPECT_THAT(shown, HasSubstr("adRevenue(" +
                                 engine::Json(R"({"ad_platform":"platform","currency":"eur","revenue":0.25,)"
                                              R"("network_name":"source","placement_name":"place"})")
                                     .Write() +
                                 ")"));
}

TEST_F(Sdks, AttributionIsStoppedWithoutItsSecret) {
    root.Add<AttributionSdk>();
    SingularWrapper::AddInitEvent();
    ConfigHand::own.settings->singular_api_key = "the-key";
    AppConfig::OnConfigInitialized();
    EXPECT_FALSE(SingularWrapper::is_initialized());
    EXPECT_EQ(Calls("com.attribution.Sdk"), "stopAllTracking()\n");
    for (const auto& [megabytes, gigabytes] : {std::pair{3584, 4}, {2560, 2}, {512, 1}})
        EXPECT_EQ(SingularWrapper::GetRam(megabytes), gigabytes) << megabytes;
}

}
