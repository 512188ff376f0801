#include "tessary/analytics/CoreGameABTest.h"

#include "quillory/base/config/ABTesting.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/saved_data/Saved.h"

using Quillory::ABTesting;

namespace Tessary::Analytics {

namespace {
Quillory::Saved<int> savedVariant{std::string(CoreGameABTest::AB_TEST_SAVEDATA_KEY),
                                  CoreGameABTest::AB_TEST_DISABLED};
}

bool CoreGameABTest::IsBVersion() {
    int current = 0;
    return TryGetABTestVariant(current) && current == AB_TEST_B_VERSION;
}

bool CoreGameABTest::TryGetABTestVariant(int& current) {
    if (variant == 0) InitializeTest();
    current = variant;
    return variant > 0;
}

void CoreGameABTest::InitializeTest() {
    if (savedVariant.IsSaved()) {
        variant = savedVariant;
        return;
    }
    variant = AB_TEST_DISABLED;
    if (Quillory::AppConfig::settings) {
        ABTesting::AssignTest();
        if (ABTesting::state == ABTesting::STATE_ENABLED) variant = ABTesting::variant_id;
    }
    SetABTestSaveData(variant);
}

void CoreGameABTest::SetABTestSaveData(int newVariant) {
    const bool isEnabled = newVariant != AB_TEST_DISABLED;
    savedVariant = newVariant;
    ABTesting::SetTest(isEnabled ? AB_TEST_INDEX : 0, newVariant);
    if (!isEnabled) ABTesting::DisableTest();
}

void CoreGameABTest::DebugSetABTestVariant(int newVariant) {
    variant = newVariant;
    SetABTestSaveData(newVariant);
}

}
