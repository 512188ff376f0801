#include "engine/log/Log.h"
#include "engine/native/Native.h"
#include "engine/settings/Settings.h"
#include "quillory/base/analytics/QuilPulseListener.h"
#include "quillory/native_tools/ToolsStage.h"

using namespace Quillory;
using testing::_;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

using Text = const std::string&;
using OptionalText = const std::optional<std::string>&;

struct Analytics : IQuilPulseBaseListener {
    MOCK_METHOD(void, TrackInstall, (const InstallTrackerData&), (override));
};

/// The plug-in of some other version, whose trackers nobody can read.
struct OddPlugIn : engine::NativeObject, std::enable_shared_from_this<OddPlugIn> {
    using Object = std::shared_ptr<engine::NativeObject>;
    OddPlugIn() {
        Method("getInstance", [this](Object) -> Object { return shared_from_this(); });
        for (const char* name : {"setEventObjectName", "setProductionAppId", "setPlatformName"})
            Method(name, [](std::string) {});
        Method("removeInstallTrackerByTarget", [](std::string) {});
        Method("setEventDispatcherListener", [](Object) {});
        Method("init", [](Object, Object) {});
        Method("initAnrWatchdog", [](int) {});
        Method("removeInstallTrackerOlderThan", [](std::int64_t) {});
        Method("getInstallTrackerByTarget", [](std::string) { return "{\"error\":\"no such table\"}"; });
    }
};

class InstallTracking : public ToolsStage {
protected:
    static InstallTrackerData Tracker(std::string keyword, std::int64_t hoursAgo = 0) {
        InstallTrackerData tracker(std::move(keyword), "com.quillory.app.quilspark", "{\"t\":\"games_tab\"}");
        tracker.timestamp -= hoursAgo * 60 * 60;
        return tracker;
    }
    void Store(const std::vector<InstallTrackerData>& trackers) {
        std::filesystem::create_directories(storage.parent_path());
        engine::Files::Write(storage, "{\"trackers\":" + engine::WriteRecord(trackers).Write() + "}");
    }
};

}

TEST_F(InstallTracking, TheFirstStartReportsTheOldestFreshTrackerAndForgetsAll) {
    InstallTrackerData other("panel", "com.quillory.other", "");
    Store({Tracker("too old", 73), Tracker("first", 2), Tracker("second"), other});
    auto analytics = std::make_unique<testing::StrictMock<Analytics>>();
    EXPECT_CALL(*analytics, TrackInstall(testing::Field(&InstallTrackerData::keyword, "first")));
    QuilPulseListener::SetListener(std::move(analytics));

    EXPECT_THAT(Tools().GetInstallTrackerByTarget("com.quillory.app.quilspark"),
                testing::Optional(testing::IsEmpty()));
    EXPECT_THAT(Tools().GetInstallTrackerByTarget("com.quillory.other"),
                testing::Optional(testing::SizeIs(1)));
    QuilPulseListener::SetListener(nullptr);
}

TEST_F(InstallTracking, TrackersThatNobodyCanReadDoNotStopTheStart) {
    const engine::RegisteredNative<OddPlugIn> odd{Utils::ANDROID_NATIVE_BRIDGE_CLASS};
    engine::Log::KeepLines();
    EXPECT_THAT(engine::Scenes::Persistent().Roots(), testing::Contains(&Tools().Object()));
    EXPECT_THAT(engine::Log::TakeLines(),
                testing::Contains(HasSubstr("install trackers of com.quillory.app.quilspark")));
}

TEST_F(InstallTracking, ATrackerIsWrittenAsAllAppsReadIt) {
    InstallTrackerData tracker = Tracker("qcb_panel");
    EXPECT_EQ(tracker.source, "com.quillory.app.quilspark;1000000;0;0");
    tracker.timestamp = 1745913600;
    EXPECT_EQ(
        tracker.ToJson(),
        "{\"source\":\"com.quillory.app.quilspark;1000000;0;0\",\"referrer\":\"{\\\"t\\\":\\\"games_tab\\\"}"
        "\","
        "\"keyword\":\"qcb_panel\",\"target\":\"com.quillory.app.quilspark\",\"timestamp\":1745913600}");

    tracker.source = "com.quillory.other;2001003;x";
    EXPECT_EQ(tracker.SourceBundleId(), "com.quillory.other");
    EXPECT_EQ(tracker.SourceVersion(), 2001003);
    EXPECT_EQ(tracker.SourceABTestId(), 0);
    EXPECT_EQ(tracker.SourceABTestVariantId(), 0);
}

TEST_F(InstallTracking, TheStoreIsAskedForTheReferrerUntilItHasAnswered) {
    std::vector<std::string> heard;
    QuilTools::onReceivedInstallReferer.Add(
        engine::Forever, [&](const InstallRefererData& referrer) { heard.push_back(referrer.ToString()); });

    engine::Settings::Replace("install_referrer", "");
    Tools().RequestInstallReferer();
    RunUntilQuiet();
    EXPECT_THAT(heard, ElementsAre("Name: '', medium: '', source: ''"));
    EXPECT_FALSE(SavedData::HasKey(InstallRefererData::SAVED_DATA_KEY));

    engine::Settings::Replace("install_referrer", "utm_source%3Dnews+%22letter%22%26utm_medium=mail");
    Tools().RequestInstallReferer();
    RunUntilQuiet();
    EXPECT_EQ(SavedData::GetJSON(InstallRefererData::SAVED_DATA_KEY, ""),
              "{\"name\":\"\",\"medium\":\"mail\",\"source\":\"news+\\\"letter\\\"\"}");

    engine::Settings::Replace("install_referrer", "utm_source=other");
    Tools().RequestInstallReferer();
    EXPECT_EQ(heard.size(), 3u);
    EXPECT_EQ(heard[2], heard[1]);
    EXPECT_EQ(heard[1], "Name: '', medium: 'mail', source: 'news+\"letter\"'");
}

TEST_F(InstallTracking, AReferrerThatIsNoListOfParametersIsLoggedAndCountsAsNone) {
    std::string heard;
    QuilTools::onReceivedInstallReferer.Add(
        engine::Forever, [&](const InstallRefererData& referrer) { heard = referrer.ToString(); });
    Tools();
    for (const std::string text :
         {"", "utm_source", "utm_source=a&&utm_medium=b", "utm_source=a&utm_source=b"}) {
        engine::Log::KeepLines();
        MainThreadExecutor::Execute([text] {
            Tools().OnReceiveNativeEvent("{\"key\":\"receivedInstallReferer\",\"value\":\"" + text + "\"}");
        });
        RunFrames(1);
        EXPECT_THAT(engine::Log::TakeLines(), testing::Not(testing::IsEmpty())) << text;
        EXPECT_EQ(std::exchange(heard, ""), "Name: '', medium: '', source: ''") << text;
        EXPECT_FALSE(SavedData::HasKey(InstallRefererData::SAVED_DATA_KEY)) << text;
    }
}
