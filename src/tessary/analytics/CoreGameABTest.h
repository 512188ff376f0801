#pragma once
#include <map>
#include <string_view>

namespace Tessary::Analytics {

/// Which of two layouts the house's buttons have for this player. The first question decides it for good.
class CoreGameABTest {
public:
    static constexpr std::string_view AB_TEST_SAVEDATA_KEY = "core_game_ab_test_variant";
    /// By which other services know the test.
    static constexpr int AB_TEST_INDEX = 4;
    static constexpr int AB_TEST_DISABLED = -1;
    static constexpr int AB_TEST_A_VERSION = 1;
    static constexpr int AB_TEST_B_VERSION = 2;

    static bool IsBVersion();
    /// False when the player takes part in no test.
    static bool TryGetABTestVariant(int& variant);

    /// For developers. It shows when the house is entered again.
    static void DebugSetABTestVariant(int newVariant);
    static inline const std::map<int, std::string_view> testVariantNames{
        {AB_TEST_DISABLED, "Disabled"},
        {0, "Not Initialized"},
        {AB_TEST_A_VERSION, "A - Default UI"},
        {AB_TEST_B_VERSION, "B - New UI"}};

private:
    static void InitializeTest();
    static void SetABTestSaveData(int newVariant);

    /// 0 before somebody has asked.
    static inline int variant = 0;
};

}
