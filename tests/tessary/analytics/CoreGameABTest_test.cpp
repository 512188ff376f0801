#include "tessary/analytics/CoreGameABTest.h"

#include <gtest/gtest.h>

#include "engine/Stage.h"
#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/config/ConfigHands.h"

namespace Tessary::Analytics {

using Quillory::ABTesting;
using Quillory::SavedData;

class CoreGameABTests : public engine::Stage {
protected:
    CoreGameABTests() {
        SavedData::Init(false);
        ABTesting::Init();
    }
};

TEST_F(CoreGameABTests, TakeTheVariantOfTheConfigurationForGood) {
    auto& tests = Quillory::ConfigHand::own.settings.emplace().ab_tests.tests;
    tests.push_back(
        {.test_id = 9, .percentage = 1, .enabled_countries = "ALL", .variants = {{.variant_id = 2}}});
    EXPECT_TRUE(CoreGameABTest::IsBVersion());
    EXPECT_EQ(ABTesting::test_id, CoreGameABTest::AB_TEST_INDEX);
    EXPECT_EQ(SavedData::GetInt("core_game_ab_test_variant", 0), 2);
    EXPECT_EQ(SavedData::GetInt("ab_test_id", 0), 4);
    tests[0].variants[0].variant_id = 1;
    EXPECT_TRUE(CoreGameABTest::IsBVersion());
}

TEST_F(CoreGameABTests, LeaveOutWhoAsksBeforeTheConfigurationIsThere) {
    EXPECT_FALSE(CoreGameABTest::IsBVersion());
    EXPECT_EQ(ABTesting::state, ABTesting::STATE_DISABLED);
    EXPECT_EQ(SavedData::GetInt("core_game_ab_test_variant", 0), -1);
    EXPECT_EQ(SavedData::GetInt("ab_test_variant_id", 0), -1);
    CoreGameABTest::DebugSetABTestVariant(3);
    int variant = 0;
    EXPECT_TRUE(CoreGameABTest::TryGetABTestVariant(variant));
    EXPECT_EQ(variant, 3);
    EXPECT_FALSE(CoreGameABTest::IsBVersion());
}

}
