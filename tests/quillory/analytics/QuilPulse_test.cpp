#include <set>

#include "engine/native/Native.h"
#include "quillory/analytics/service/DeviceInfo.h"
#include "quillory/analytics/ServiceStage.h"
#include "quillory/base/analytics/QuilPulse.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/native_tools/QuilToolsEvents.h"

namespace Quillory::QuilPulsePackage {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

std::string Entry(const std::string& name, const std::string& limits = R"("mts":-1,"mp":-1,"p":1)") {
    return R"({"ev":")" + name + R"(","en":true,)" + limits + "}";
}

/// The names in a body, in their order.
std::vector<std::string> NamesIn(const std::string& body) {
    std::vector<std::string> names;
    const engine::Json read = engine::Json::Parse(body);
    for (const engine::Json& record : read.Find("records")->AsList())
        names.push_back(record.Find("value")->Find("ev")->AsText());
    return names;
}

class QuilPulseService : public ServiceStage {
protected:
    void StartAndInitialize() {
        Start();
        ASSERT_TRUE(RunUntil(&QuilPulseWrapper::IsInitialized)) << log;
    }
};

}

TEST_F(QuilPulseService, SendsExactlyThisBody) {
    Configure(Entry("first") + "," + Entry("second"), R"("value_schema":"schema \"2\"",)");
    SavedData::SetString("quil_pulse_pseudo_id_long", "-42");
    ABTesting::state = ABTesting::STATE_ENABLED;
    ABTesting::test_id = 4;
    ABTesting::variant_id = 2;
    QuilPulseWrapper::TryTrackEvent("first",
                                    {{{"quote\"", "a \"b\" \\ \n\t\x01 关卡 é"}, {"none", {}}, {"n", "7"}}});
    QuilPulseWrapper::TryTrackEvent("second", {});
    StartAndInitialize();

    const std::string installed =
        std::to_string(static_cast<std::int64_t>(SavedData::first_launch_timestamp) * 1000);
    const std::string device = QuilPulseWrapper::GetEmptyEvent()->deviceID;
    const auto event = [&](const std::string& name, const std::string& parameters) {
        return R"({"value":{"t":"1000000","it":")" + installed +
               R"(","uid":"-42","sn":"1","aid":"4711","av":"1000000","ev":")" + name +
               R"(","c":"LT","p":"1","did":")" + device +
               R"(","qpmaj":"2","qpmin":"1","istm":"organic","ists":"desktop","abid":"4","abv":"2",)" +
               parameters + R"("dt":")" + DeviceInfo::GetDeviceTypeName() + R"("}})";
    };
    const std::string expected =
        R"({"value_schema": "schema \"2\"","records": [)" +
        event("first", R"("ep":{"quote\"":"a \"b\" \\ \n\t\u0001 关卡 é","n":"7"},)") + "," +
        event("second", "") + "]}";
    const auto bodies = Bodies(1);
    ASSERT_EQ(bodies.size(), 1);
    EXPECT_EQ(bodies[0], expected);
    EXPECT_EQ(publisher.Received("/analytics/events")[0].Find("type")->AsText(), "application/json");
    EXPECT_EQ(publisher.Received("/analytics/api")[0].Find("query")->AsText(),
              "?app_id=4711&platform=android");
}

TEST_F(QuilPulseService, TellsWhatBecameOfEachEvent) {
    Configure(Entry("open") + "," + Entry("off", R"("mts":-1,"mp":-1,"p":1,"en":false)") + "," +
                  Entry("none", R"("mp":-1,"p":1)") + "," + Entry("twice", R"("mts":2,"mp":-1,"p":1)") + "," +
                  Entry("sample", R"("mts":-1,"mp":-1,"p":0.5)") + "," +
                  Entry("short", R"("mts":-1,"mp":1,"p":1)"),
              R"("eventThrottlingEnabled":true,"eventThrottlingWindow":10,"eventThrottlingThreshold":3,)");
    QuilPulseWrapper::SetUserEventsPercentage(0.7);
    ABTesting::state = ABTesting::STATE_DISABLED;
    StartAndInitialize();

    const auto send = [](const std::string& name, int parameters = 0) {
        SendResult said = SendResult(-1);
        const Callback<SendResult> hear{engine::Forever, [&said](SendResult result) { said = result; }};
        EventParameters some(parameters, {"k", "v"});
        QuilPulseWrapper::TryTrackEvent(name, parameters ? std::optional(some) : std::nullopt,
                                        EventType::defaultEvent, hear);
        return said;
    };
    EXPECT_EQ(send("unknown"), SendResult::FailedEventConfigDoesNotExist);
    EXPECT_EQ(send("off"), SendResult::FailedEventDisabled);
    EXPECT_EQ(send("none"), SendResult::FailedEventTrackLimitsReached);
    EXPECT_EQ(send("sample"), SendResult::FailedEventPercentage);
    EXPECT_EQ(send("short", 2), SendResult::FailedParameterCountExceeded);
    EXPECT_EQ(send("short", 1), SendResult::Success);
    EXPECT_EQ(send("short"), SendResult::Success);
    EXPECT_EQ(send("twice"), SendResult::Success);
    EXPECT_EQ(send("twice"), SendResult::Success);
    EXPECT_EQ(send("twice"), SendResult::FailedEventTrackLimitsReached);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(send("open"), SendResult::Success) << i;
    engine::Frame::Run(11);
    EXPECT_EQ(send("open"), SendResult::FailedThrottleLimitsReached);
    engine::Frame::Run(600);
    EXPECT_EQ(send("short"), SendResult::FailedSessionTooLong);
    EXPECT_EQ(Bodies(7).size(), 7);
}

TEST_F(QuilPulseService, LetsTheNewestOfTheWaitingEventsThrough) {
    Configure(Entry("twice", R"("mts":2,"mp":-1,"p":1)") + "," + Entry("other"));
    ABTesting::state = ABTesting::STATE_DISABLED;
    for (const char* number : {"1", "2", "3", "4", "5"}) {
        QuilPulseWrapper::TryTrackEvent("twice", {{{"n", number}}});
        if (*number == '4') QuilPulseWrapper::TryTrackEvent("other", {});
    }
    StartAndInitialize();
    const auto bodies = Bodies(1);
    ASSERT_EQ(bodies.size(), 1);
    EXPECT_THAT(NamesIn(bodies[0]), ElementsAre("twice", "other", "twice"));
    EXPECT_THAT(bodies[0], testing::AllOf(HasSubstr(R"("n":"4")"), HasSubstr(R"("n":"5")"),
                                          Not(HasSubstr(R"("n":"3")"))));
}

TEST_F(QuilPulseService, CutsWhatTheGameReportsAndSaysSo) {
    Configure("", R"("customEvents":[)" + Entry("Gameplay") + "],");
    ABTesting::state = ABTesting::STATE_DISABLED;
    StartAndInitialize();
    std::vector<int> results;
    const Callback<int> hear{&root, [&](int result) { results.push_back(result); }};
    QuilPulse::TrackEvent({"Gameplay", "c", "", std::string(79, 'x') + "关卡", 1234567.123456}, hear);
    QuilPulse::TrackEvent({.eventName = "Gameplay"}, hear);
    QuilPulse::TrackEvent({.category = "c"}, hear);
    EXPECT_THAT(results, ElementsAre(1, 0));
    const std::string cut = R"("ep":{"c":"c","l":")" + std::string(79, 'x') + R"(关","v":"1234567.1234"})";
    EXPECT_THAT(Bodies(2), testing::UnorderedElementsAre(HasSubstr(cut), Not(HasSubstr("\"ep\""))));
}

// --- nothing leaves before its time, and the log says why --------------------------------------------------

struct Gate {
    const char* name;
    std::function<void(const LocalPublisher&)> close;
    const char* reason;
    std::function<void()> open;
};

std::ostream& operator<<(std::ostream& out, const Gate& gate) {
    return out << gate.name;
}

class ClosedGate : public QuilPulseService, public testing::WithParamInterface<Gate> {};

TEST_P(ClosedGate, HoldsEventsBackAndSaysWhy) {
    ABTesting::state = ABTesting::STATE_DISABLED;
    GetParam().close(publisher);
    QuilPulseWrapper::TryTrackEvent("app_open", {});
    Start();
    EXPECT_TRUE(RunUntil([this] { return log.find(GetParam().reason) != log.npos; })) << log;
    RunFor(5);
    EXPECT_TRUE(publisher.Received("/analytics/events").empty());
    if (!GetParam().open) return;
    GetParam().open();
    EXPECT_EQ(Bodies(1).size(), 1) << log;
}

INSTANTIATE_TEST_SUITE_P(
    Each, ClosedGate,
    testing::Values(
        Gate{"bundle", [](auto&) { engine::Settings::Replace("bundleId", "com.stranger"); },
             "held back: the app runs as com.stranger"},
        Gate{"no_configuration", [](auto& publisher) { publisher.Plan("/analytics/api", "wrong"); },
             "held back: the service's configuration could not be downloaded"},
        Gate{"unusable_configuration",
             [](auto& publisher) {
                 publisher.Plan("/analytics/api", "wrong", {{"status", "200"}, {"body", "{}"}});
             },
             "held back: the service's configuration has no default events"},
        Gate{"broken_configuration",
             [](auto& publisher) {
                 publisher.Plan("/analytics/api", "wrong", {{"status", "200"}, {"body", "{\"a"}});
             },
             "held back: the service's configuration cannot be read"},
        Gate{"ab_test", [](auto&) { ABTesting::state = ABTesting::STATE_INITIALIZING; },
             "held back: they wait for the app's configuration", [] { ABTesting::DisableTest(); }},
        Gate{"limits",
             [](auto& publisher) {
                 publisher.Plan(
                     "/analytics/api", "wrong",
                     {{"status", "200"},
                      {"body", R"({"trackingEndpoint":"x","defaultEventsEnabled":true,"maxSessionLength":9,)"
                               R"("defaultEvents":[{"ev":"app_open","en":true,"p":1}]})"}});
             },
             "held back: \"app_open\" has no \"mts\""}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(QuilPulseService, WaitsForBothAnswersOfThePhone) {
    ABTesting::state = ABTesting::STATE_DISABLED;
    QuilPulseWrapper::TryTrackEvent("app_open", {});
    Start();
    // So that the phone's own answers reach nobody.
    engine::Native::Class(Utils::ANDROID_NATIVE_BRIDGE_CLASS)
        ->Call("setEventDispatcherListener", std::shared_ptr<engine::NativeObject>());
    EXPECT_TRUE(RunUntil([this] { return log.find("to tell where this install came from") != log.npos; }))
        << log;
    QuilTools::onReceivedInstallReferer({});
    EXPECT_TRUE(RunUntil([this] { return log.find("to tell the device's id") != log.npos; })) << log;
    EXPECT_TRUE(publisher.Received("/analytics/events").empty());
    QuilTools::onReceivedDeviceAppSetId("");
    ASSERT_EQ(Bodies(1).size(), 1);
    EXPECT_THAT(Bodies(1)[0], testing::AllOf(HasSubstr(R"("did":"")"), Not(HasSubstr("\"ist"))));
}

TEST_F(QuilPulseService, GoesOnWithoutAReferrerThatCannotBeRead) {
    ABTesting::state = ABTesting::STATE_DISABLED;
    engine::Settings::Replace("install_referrer", "utm_source");
    QuilPulseWrapper::TryTrackEvent("app_open", {});
    Start();
    // The service's own event comes with it or after it, whichever answer is the last.
    EXPECT_FALSE(Bodies(1).empty()) << log;
}

// --- whatever the net does, the game goes on and nothing comes twice ---------------------------------------

struct Fault {
    const char* kind;
    const char* path;
};

std::ostream& operator<<(std::ostream& out, const Fault& fault) {
    return out << fault.kind << " " << fault.path;
}

class BrokenWire : public QuilPulseService, public testing::WithParamInterface<Fault> {
protected:
    void RunFramesAndWatch(int count) {
        for (int i = 0; i < count; ++i) {
            const auto begin = std::chrono::steady_clock::now();
            QuilPulseWrapper::TryTrackEvent("page_view", {{{"n", std::to_string(sent++)}}});
            RunFrames(1);
            longest = std::max(longest, std::chrono::steady_clock::now() - begin);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    bool NothingCameTwice() const {
        std::set<std::string> numbers;
        for (const engine::Json& request : publisher.Received("/analytics/events")) {
            const engine::Json body = engine::Json::Parse(request.Find("body")->AsText());
            for (const engine::Json& record : body.Find("records")->AsList()) {
                const engine::Json* parameters = record.Find("value")->Find("ep");
                const engine::Json* number = parameters ? parameters->Find("n") : nullptr;
                if (number && !numbers.insert(number->AsText()).second) return false;
            }
        }
        return true;
    }

    int sent = 0;
    std::chrono::steady_clock::duration longest{};
};

TEST_P(BrokenWire, NeverStopsAFrameOrSendsTwice) {
    ABTesting::state = ABTesting::STATE_DISABLED;
    publisher.Plan(GetParam().path, GetParam().kind, {{"seconds", "0.5"}, {"times", "30"}});
    Start();
    RunFramesAndWatch(40);
    RunUntil([] { return QuilPulseWrapper::IsInitialized(); });
    RunFramesAndWatch(40);
    EXPECT_TRUE(NothingCameTwice());
    publisher.PullThePlug();
    RunFramesAndWatch(40);
    EXPECT_LT(longest, std::chrono::milliseconds(250));  // no frame waited for the half second of an answer
}

INSTANTIATE_TEST_SUITE_P(
    Each, BrokenWire,
    testing::Values(Fault{"late", "/analytics/api"}, Fault{"half", "/analytics/api"},
                    Fault{"late", "/analytics/events"}, Fault{"half", "/analytics/events"},
                    Fault{"wrong", "/analytics/events"}, Fault{"never", "/analytics/events"}),
    [](const auto& info) {
        return std::string(info.param.kind) +
               (std::string(info.param.path) == "/analytics/api" ? "_configuration" : "_upload");
    });

}
