/*
 * Turns numbers into text and rounds them. Both forms of NumberText use to_chars, which ignores
 * the locale and writes a point; WithSeparator then exchanges that for the culture's separator.
 * NaN and infinities become words in the shortest form, to which the other one hands them.
 */
#include "engine/text/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace engine {

namespace {

std::string WithSeparator(std::string text, const Culture& culture) {
    if (const auto point = text.find('.'); point != text.npos)
        text.replace(point, 1, culture.decimalSeparator);
    return text;
}

}

std::string NumberText(double number, Decimals decimals, const Culture& culture) {
    if (!std::isfinite(number)) return NumberText(number, culture);
    char digits[512];  // the largest number has 309 before the separator
    const auto end = std::to_chars(std::begin(digits), std::end(digits), number, std::chars_format::fixed,
                                   decimals.maximum)
                         .ptr;
    std::string text(digits, end);
    // Without a point, stripping zeros would turn "100" into "1".
    if (decimals.maximum > 0) {
        const std::size_t point = text.find('.');
        std::size_t length = text.find_last_not_of('0') + 1;
        // With at most two decimals, "2.50" is cut to "2.5". Of "2.00" only "2." would remain, so
        // the point goes too.
        length = std::max(length, point + 1 + static_cast<std::size_t>(decimals.minimum));
        text.resize(length == point + 1 ? point : length);
    }
    // -0.001 with at most two decimals has been stripped down to "-0" here.
    if (text == "-0") text = "0";
    if (!decimals.hasLeadingZero && (text.starts_with("0") || text.starts_with("-0")))
        text.erase(text.find('0'), 1);
    return WithSeparator(std::move(text), culture);
}

std::string NumberText(double number, const Culture& culture) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
    char digits[32];
    return WithSeparator(std::string(digits, std::to_chars(std::begin(digits), std::end(digits), number).ptr),
                         culture);
}

std::string PercentText(double share, int decimals) {
    return NumberText(share * 100, Decimals::Exactly(decimals)) + "%";
}

int WholeNumber(double number) {
    using Limits = std::numeric_limits<int>;
    // Casting a number that an int can't hold is undefined, hence the clamp, which NaN would pass
    // through.
    if (std::isnan(number)) return 0;
    return static_cast<int>(std::clamp<double>(number, Limits::min(), Limits::max()));
}

double RoundToEven(double number, int decimals) {
    const double scale = std::pow(10.0, decimals);
    const double scaled = number * scale;
    // 0.125 to two decimals is scaled to 12.5 and rounded to 12, giving 0.12 in the default
    // rounding mode. If scaling overflows, the number is returned unchanged.
    return std::isfinite(scaled) ? std::nearbyint(scaled) / scale : number;
}

}
