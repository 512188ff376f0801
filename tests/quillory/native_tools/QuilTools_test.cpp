#include <atomic>

#include "engine/log/Log.h"
#include "engine/native/Native.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/files/FileWrapper.h"
#include "quillory/base/native_tools/plugin/Watchdog.h"
#include "quillory/base/native_tools/QuilToolsAndroid.h"
#include "quillory/base/native_tools/QuilToolsDummy.h"
#include "quillory/base/root/Quillory.h"
#include "quillory/base/touch/TouchControls.h"
#include "quillory/native_tools/ToolsStage.h"

using namespace Quillory;
using engine::Forever;
using engine::SceneObject;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class QuilToolsTest : public ToolsStage {
protected:
    QuilToolsTest() {
        QuilTools::onReceivedDeviceAppSetId.Add(Forever,
                                                [this](const std::string& id) { ids.push_back(id); });
    }
    std::vector<std::string> ids;
};

}

TEST_F(QuilToolsTest, TheDeviceKeepsItsId) {
    Tools().RequestDeviceId();
    EXPECT_TRUE(ids.empty());
    RunUntilQuiet();
    ASSERT_EQ(ids.size(), 1u);
    EXPECT_THAT(engine::Files::Read(storage).value_or(""), HasSubstr(ids[0]));

    Tools().RequestDeviceId();
    RunUntilQuiet();
    EXPECT_THAT(ids, ElementsAre(ids[0], ids[0]));
}

TEST_F(QuilToolsTest, ThePlugInIsStartedInItsOrderAndThenAnswers) {
    QuilToolsAndroid notStarted;
    EXPECT_EQ(notStarted.GetTotalAvailableMemory(), -1);
    EXPECT_EQ(notStarted.GetValue("key", "default"), "default");
    EXPECT_FALSE(notStarted.ContainsDataInPackage("com.quillory"));

    EXPECT_GT(Tools().GetTotalAvailableMemory(), Tools().GetCurrentlyUsedMemory());
    EXPECT_GT(Tools().GetCurrentlyUsedMemory(), 0);
    EXPECT_TRUE(Tools().ContainsDataInPackage("com.quillory.app.quilspark"));
    EXPECT_EQ(Tools().GetSharedPrefValue("any"), std::nullopt);
    EXPECT_THAT(Calls(), testing::StartsWith("getInstance(object)\nsetEventObjectName(\"QuilTools\")\n"
                                             "setEventDispatcherListener(object)\ninit(object,object)\n"
                                             "initAnrWatchdog(3000)\nsetPlatformName(\"android\")\n"
                                             "setProductionAppId(\"0\")\n"));
    EXPECT_THAT(Calls(), HasSubstr("getSharedPrefsValue()\n"));
}

TEST_F(QuilToolsTest, EventsThatNobodyKnowsAreLoggedAndEmptyOnesDropped) {
    Tools();
    engine::Log::KeepLines();
    for (const char* event : {"", "{}", "{\"value\":\"lost\"}"}) Tools().OnReceiveNativeEvent(event);
    EXPECT_THAT(engine::Log::TakeLines(), ElementsAre());
    Tools().OnReceiveNativeEvent("{\"key\":\"receivedGift\",\"value\":\"a kap\"}");
    EXPECT_THAT(engine::Log::TakeLines(),
                ElementsAre(HasSubstr("Event not registered. Received Key = receivedGift, Values = a kap.")));
}

TEST_F(QuilToolsTest, ABuildWithoutThePlugInAnswersToo) {
    Tools();
    QuilToolsDummy dummy;
    EXPECT_EQ(dummy.GetValue("key", "default"), "");
    dummy.RequestDeviceId();
    RunFor(0.9);
    EXPECT_TRUE(ids.empty());
    RunFor(0.2);
    EXPECT_THAT(ids, ElementsAre("DummyDeviceId"));
}

TEST_F(QuilToolsTest, TheWatchdogBarksWhenTheMainThreadHangs) {
    std::atomic<int> barks = 0;
    ToolsPlugin::Watchdog::Start(std::chrono::milliseconds(20), [&] {
        ++barks;
        barks.notify_one();
    });
    // This thread hangs until the other one says so.
    barks.wait(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(60));
    EXPECT_EQ(barks, 1) << "once for each time";
    RunFrames(1);
    barks.wait(1);
}

TEST_F(QuilToolsTest, TheWatchdogSleepsWhileTheGameIsPaused) {
    std::atomic<int> barks = 0;
    ToolsPlugin::Watchdog::Start(std::chrono::milliseconds(50), [&] { ++barks; });
    engine::Frame::Pause(true);
    barks = 0;
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    EXPECT_EQ(barks, 0);
}

using Root = ::Quillory::Quillory;

TEST_F(QuilToolsTest, TheServicesOfTheFirstSceneSurviveItAndLaterCopiesVanish) {
    const SceneObject& services = engine::Templates::Load("quillory/services");
    SceneObject& first = engine::Instantiate(services);
    ASSERT_TRUE(QuilTools::instance && FileWrapper::instance && TouchControls::Instance);
    EXPECT_THAT(Calls(), HasSubstr("getInstallTrackerByTarget"))
        << "the root had read that this is the first start";
    EXPECT_EQ(QuilTools::instance->Object().Parent(), nullptr);
    EXPECT_EQ(TouchControls::Instance->Object().Parent(), &first);
    EXPECT_THAT(
        engine::Scenes::Persistent().Roots(),
        testing::IsSupersetOf({&first, &QuilTools::instance->Object(), &FileWrapper::instance->Object()}));

    const std::size_t roots = engine::Scenes::Persistent().Roots().size();
    const engine::Ref<SceneObject> second = engine::Instantiate(services);
    EXPECT_FALSE(second);
    EXPECT_EQ(engine::Scenes::Persistent().Roots().size(), roots);

    SceneObject& overlay = *first.Child("AdOverlay");
    EXPECT_FALSE(overlay.IsActive());
    Root::SetOverlay(true);
    EXPECT_FALSE(overlay.Get<engine::Canvas>().ElementsAt({10, 10}).empty());
}
