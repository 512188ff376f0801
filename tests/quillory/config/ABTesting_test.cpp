#include "quillory/base/config/ABTesting.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/time/Random.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/config/ConfigHands.h"

using namespace Quillory;

namespace {

/// A new player in Austria, and two tests.
class ABTests : public testing::Test {
protected:
    ABTests() {
        engine::Random::Seed(1);
        SavedData::Init(false);
        ConfigHand::own.info.emplace().country = "AT";
        ConfigHand::own.settings.emplace().ab_tests.tests = {
            {.test_id = 1,
             .percentage = 0.3,
             .enabled_countries = "ALL",
             .variants = {{1, R"({"hub":"\"old\""})"}}},
            {.test_id = 2, .percentage = 0.2, .enabled_countries = "DE;AT", .variants = {{1, ""}, {2, ""}}},
        };
    }

    /// How many of 10 players each test gets, 0 standing for none.
    static std::map<int, int> Shares() {
        constexpr int players = 1000;
        std::map<int, int> counts;
        for (int i = 0; i < players; ++i) {
            ABTesting::Init();
            ABTesting::AssignTest();
            ++counts[ABTesting::state == ABTesting::STATE_ENABLED ? ABTesting::test_id : 0];
        }
        for (auto& [test, count] : counts) count = static_cast<int>(std::lround(count * 10.0 / players));
        return counts;
    }
};

}

TEST_F(ABTests, GetTheirShareOfThePlayersOfTheirCountries) {
    EXPECT_EQ(Shares(), (std::map<int, int>{{0, 5}, {1, 3}, {2, 2}}));
    for (const char* countries : {"DE", "at", "DE;ATX", ""}) {
        ConfigHand::own.settings->ab_tests.tests[1].enabled_countries = countries;
        EXPECT_EQ(Shares(), (std::map<int, int>{{0, 7}, {1, 3}})) << countries;
    }
}

TEST_F(ABTests, StayWithThePlayer) {
    ConfigHand::own.settings->ab_tests.tests[0].percentage = 1;
    ABTesting::Init();
    EXPECT_EQ(ABTesting::state, ABTesting::STATE_INITIALIZING);
    ABTesting::AssignTest();
    ConfigHand::own.settings->ab_tests.tests[0].test_id = 9;
    ABTesting::AssignTest();
    EXPECT_EQ(ABTesting::test_id, 1);

    SavedData::Init(true);
    ABTesting::test_id = 0;
    ABTesting::variant_parameters.clear();
    ABTesting::Init();
    EXPECT_EQ(ABTesting::state, ABTesting::STATE_ENABLED);
    EXPECT_EQ(ABTesting::test_id, 1);
    EXPECT_EQ(ABTesting::variant_id, 1);
    EXPECT_EQ(ABTesting::variant_parameters, R"({"hub":"\"old\""})");

    SavedData::SetString(ABTesting::KEY_AB_TEST_ID, "one");
    ABTesting::Init();
    EXPECT_EQ(ABTesting::state, ABTesting::STATE_DISABLED);
}

TEST_F(ABTests, WithoutVariantsTakeNobody) {
    ConfigHand::own.settings->ab_tests.tests = {{.test_id = 1, .percentage = 1, .enabled_countries = "ALL"}};
    EXPECT_EQ(Shares(), (std::map<int, int>{{0, 10}}));
}
