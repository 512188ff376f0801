#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/text/DateTime.h"

namespace engine {

/// How people of a country write numbers and dates.
struct Culture {
    enum class DateOrder { DayFirst, MonthFirst, YearFirst };

    /// "de-DE".
    std::string_view name;
    std::string_view decimalSeparator = ".";
    std::string_view groupSeparator = ",";
    DateOrder dateOrder = DateOrder::DayFirst;

    /// The device's, from its environment.
    static const Culture& Current();
    /// Nothing happens for an unknown name.
    static void SetCurrent(std::string_view name);
    /// The same everywhere: "1,234.5", months first.
    static const Culture& Invariant();
    /// All that are known, in a fixed order, for reading what somebody wrote somewhere.
    static std::span<const Culture> All();

    /// With blanks around it, a sign before or after, groups, an exponent, in parentheses if negative; also
    /// "NaN" and "Infinity".
    std::optional<double> ParseNumber(std::string_view text) const;
    /// Dates in numbers and with English month names, with or without a time of day and a time zone. Of
    /// unspecified kind unless it names a zone.
    std::optional<DateTime> ParseDate(std::string_view text) const;
};

/// As people sort names: without regard to case and accents, unless nothing else differs. Negative, 0 or
/// positive.
int CompareNames(std::string_view left, std::string_view right);

}
