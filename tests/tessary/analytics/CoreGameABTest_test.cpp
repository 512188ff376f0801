#include <gtest/gtest.h>

#include "quillory/base/config/ABTesting.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/analytics/CoreGameABTest.h"

using Quillory::ABTesting;
using Quillory::SavedData;

namespace Tessary::Analytics {

TEST(CoreGameABTest, APlayerWhoseConfigurationCameTooLateKeepsTheFirstLayout) {
    SavedData::Init(false);
    EXPECT_FALSE(CoreGameABTest::IsBVersion());
    EXPECT_EQ(SavedData::GetInt("core_game_ab_test_variant", 0), -1);
    EXPECT_EQ(ABTesting::state, ABTesting::STATE_DISABLED);
}

TEST(CoreGameABTest, WhatWasSavedHolds) {
    SavedData::Init(false);
    SavedData::SetInt("core_game_ab_test_variant", 2);
    EXPECT_TRUE(CoreGameABTest::IsBVersion());
    CoreGameABTest::DebugSetABTestVariant(3);
    EXPECT_FALSE(CoreGameABTest::IsBVersion());
    int variant = 0;
    EXPECT_TRUE(CoreGameABTest::TryGetABTestVariant(variant)) << "a variant that has no layout of its own";
    EXPECT_EQ(SavedData::GetInt("ab_test_id", 0), 4);
}

}
