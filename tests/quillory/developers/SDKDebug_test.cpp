#include "quillory/base/developers/SDKDebug.h"

#include <gmock/gmock.h>

#include "engine/Stage.h"
#include "quillory/base/saved_data/SavedData.h"

using namespace Quillory;

namespace {
class SDKDebugTest : public engine::Stage {};
}

TEST_F(SDKDebugTest, OnlyASavedOneSwitchesTheTestModeOn) {
    SavedData::Init(false);
    EXPECT_FALSE(SDKDebug::IsServiceInTestMode(SDKDebug::ServiceName::QuilAds));
    for (const auto& [saved, isOn] : {std::pair("1", true), {"0", false}, {"2", false}, {"yes", false}}) {
        SavedData::SetString("SDKDebugging_QuilAds_enabled", saved);
        EXPECT_EQ(SDKDebug::IsServiceInTestMode(SDKDebug::ServiceName::QuilAds), isOn) << saved;
        EXPECT_FALSE(SDKDebug::IsServiceInTestMode(SDKDebug::ServiceName::QuilTools));
    }
}

TEST_F(SDKDebugTest, TheNewestLinesWaitForTheConsole) {
    for (int i = 0; i < 1500; ++i) SDKDebug::Log(SDKDebug::ServiceName::QuilPulse, std::to_string(i));
    ASSERT_EQ(SDKDebug::logQueue.size(), 1000u);
    EXPECT_EQ(SDKDebug::logQueue.front().message, "1499");
    EXPECT_EQ(SDKDebug::logQueue.back().message, "500");
}
