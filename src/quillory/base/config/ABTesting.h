#pragma once
#include <string>
#include <string_view>

#include "quillory/base/config/ServiceState.h"

namespace Quillory {

/// Puts a new player into one variant of at most one A/B test of the configuration, for good. Who started
/// without one stays outside all tests.
class ABTesting {
public:
    /// Restores the player's test, or waits for the configuration in a first run.
    static void Init();
    /// Does nothing unless the state is `STATE_INITIALIZING`.
    static void AssignTest();
    // This one instead, from now on.
    static void SetTest(int test, int variant, const std::string& parameters);
    /// The parameters stay.
    static void SetTest(int test, int variant);
    static void DisableTest() { state = STATE_DISABLED; }

    enum State { STATE_DISABLED = 0, STATE_INITIALIZING = 1, STATE_ENABLED = 2 };
    static inline Event<int> OnStateChanged;
    static inline ServiceState<State> state{OnStateChanged};

    /// 0 without a test.
    static inline int test_id = 0;
    static inline int variant_id = 0;
    /// Their meaning belongs to the test.
    static inline std::string variant_parameters;

    static constexpr std::string_view KEY_AB_TEST_ID = "ab_test_id";
    static constexpr std::string_view KEY_AB_TEST_VARIANT_ID = "ab_test_variant_id";
    static constexpr std::string_view KEY_AB_TEST_VARIANT_PARAMETERS = "ab_test_variant_parameters";

    /// "ALL", or a list such as "DE;AT" that has the configuration's country.
    static bool CountriesStringHasCurrentCountry(std::string_view countries);
};

}
