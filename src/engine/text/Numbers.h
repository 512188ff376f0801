#pragma once
#include <charconv>
#include <optional>
#include <string>
#include <string_view>

#include "engine/text/Culture.h"

namespace engine {

/// How many digits follow the decimal separator. Zeros beyond the minimum are left out.
struct Decimals {
    int minimum = 0;
    int maximum = 0;
    /// "0.5", or ".5" without it.
    bool hasLeadingZero = true;

    static constexpr Decimals Exactly(int count) { return {count, count}; }
    static constexpr Decimals UpTo(int count) { return {0, count}; }
};

/// Never with an exponent: `NumberText(2.5, Decimals::UpTo(2))` is "2.5".
std::string NumberText(double number, Decimals decimals, const Culture& culture = Culture::Invariant());
/// The shortest text that reads back to the same number.
std::string NumberText(double number, const Culture& culture = Culture::Invariant());
/// 0.125 is "12.50%" with two decimals.
std::string PercentText(double share, int decimals);

/// Without what follows the decimal separator. The nearest there is for a number that is too large, 0 for
/// none.
int WholeNumber(double number);

/// Nothing unless the whole text is a number of that type.
template <class Integer>
std::optional<Integer> ReadInteger(std::string_view text) {
    Integer number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

/// Halves go to the even neighbour.
double RoundToEven(double number, int decimals);

}
