#include "quillory/base/config/ABTesting.h"

#include "engine/time/Random.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/Saved.h"

namespace Quillory {

namespace {

Saved<int> savedTest{std::string(ABTesting::KEY_AB_TEST_ID)};
Saved<int> savedVariant{std::string(ABTesting::KEY_AB_TEST_VARIANT_ID)};

/// From 0 up to, but not, 1, so that a percentage of 1 means everybody.
double Draw() {
    return static_cast<double>(engine::Random::Bits() >> 11) * 0x1p-53;
}

/// Nothing for the share of players that stays outside all tests.
const AppConfigABTest* ChooseTest(const std::vector<AppConfigABTest>& tests) {
    const double draw = Draw();
    double sum = 0;
    for (const AppConfigABTest& test : tests) {
        if (!ABTesting::CountriesStringHasCurrentCountry(test.enabled_countries)) continue;
        sum += test.percentage;
        if (draw < sum) return &test;
    }
    return nullptr;
}

}

void ABTesting::Init() {
    if (SavedData::first_run) {
        state = STATE_INITIALIZING;
        return;
    }
    test_id = savedTest;
    if (test_id == 0) return DisableTest();
    variant_id = savedVariant;
    variant_parameters = SavedData::GetJSON(KEY_AB_TEST_VARIANT_PARAMETERS, {});
    state = STATE_ENABLED;
}

void ABTesting::SetTest(int test, int variant, const std::string& parameters) {
    SetTest(test, variant);
    variant_parameters = parameters;
    SavedData::SetJSON(KEY_AB_TEST_VARIANT_PARAMETERS, parameters);
}

void ABTesting::SetTest(int test, int variant) {
    savedTest = test_id = test;
    savedVariant = variant_id = variant;
}

void ABTesting::AssignTest() {
    if (state != STATE_INITIALIZING) return;
    const AppConfigABTest* test =
        AppConfig::settings ? ChooseTest(AppConfig::settings->ab_tests.tests) : nullptr;
    if (!test || test->variants.empty()) return DisableTest();

    const AppConfigABTestVariant& variant = engine::Random::Pick(test->variants);
    SetTest(test->test_id, variant.variant_id, variant.parameters);
    state = STATE_ENABLED;
    QuilLogger::Log("ABTesting selected test: " + std::to_string(test_id) +
                    ", variant: " + std::to_string(variant_id));
}

bool ABTesting::CountriesStringHasCurrentCountry(std::string_view countries) {
    if (countries == "ALL") return true;
    if (countries.empty() || !AppConfig::info) return false;
    return (";" + std::string(countries) + ";").find(";" + AppConfig::info->country + ";") !=
           std::string::npos;
}

}
