#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/text/DateTime.h"

namespace Quillory {

/// What packages ask about the app and its device.
class SystemUtils {
public:
    /// The running app's own without an argument. A leading "air." is cut off.
    static std::string GetBundleID(std::string_view bundle_id = {});
    /// The app runs under the identifier it was built for.
    static bool IsBundleIdValid();

    /// "1.2.3" is 1002003, and so is "1002003". 0 unless there are three parts; throws
    /// `std::invalid_argument` when one of them is no number.
    static int ConvertVersionStringToCode(std::string_view text);
    /// 1002003 is "1_2_3".
    static std::string ConvertVersionCodeToString(int code);
    /// The running build's, 0 if its version is no such text.
    static int GetVersionCode();

    /// Reads a date as any device may have written it. One that lies a week or more ahead was written with
    /// day and month the other way round, or is refused.
    static engine::DateTime DateTimeParse(std::string_view text, const engine::DateTime& fallback);
    /// Falls back to now.
    static engine::DateTime DateTimeParse(std::string_view text);
    static engine::DateTime GetValidatedDate(const engine::DateTime& date, const engine::DateTime& fallback);
    static constexpr int MAX_DATE_DIFF_SECONDS = 604800;

    /// Two letters, "en" where the language has no code.
    static std::string GetSystemLanguageISOCode();

    /// Empty without a value.
    static std::string ConvertDoubleNullableToString(std::optional<double> value);
    static std::string ConvertIntegerNullableToString(std::optional<int> value);
    /// 0 without a value.
    static double ConvertDoubleNullableToDouble(std::optional<double> value) { return value.value_or(0); }
    static int ConvertIntegerNullableToInteger(std::optional<int> value) { return value.value_or(0); }
};

}
