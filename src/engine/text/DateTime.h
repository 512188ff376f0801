#pragma once
#include <chrono>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A date and time of day to a ten-millionth of a second. It remembers whether it was meant in UTC or on the
/// device's clock; where that is unknown, comparisons take it for the device's.
class DateTime {
public:
    enum class Kind { Unspecified, Utc, Local };
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

    struct Parts {
        int year = 1;
        int month = 1;
        int day = 1;
        int hour = 0;
        int minute = 0;
        int second = 0;
        /// Ten-millionths of a second.
        int fraction = 0;
    };

    /// The first day of the year 1.
    DateTime() = default;
    /// Nothing when there is no such date.
    static std::optional<DateTime> From(const Parts& parts, Kind kind);
    static DateTime Now();
    static DateTime UtcNow();
    static DateTime FromUnix(double seconds);

    Parts Split() const;
    Kind GetKind() const { return kind; }
    DateTime ToUtc() const;
    DateTime ToLocal() const;
    /// Seconds since 1970 in UTC.
    double ToUnix() const;

    DateTime AddSeconds(double seconds) const;
    double SecondsSince(const DateTime& earlier) const;
    bool operator==(const DateTime& other) const { return ToUtc().time == other.ToUtc().time; }
    auto operator<=>(const DateTime& other) const { return ToUtc().time <=> other.ToUtc().time; }

    /// "2025-04-29T08:05:03.0000000", then "Z" for UTC, "+02:00" for the device's clock, nothing if
    /// unspecified.
    std::string RoundTripText() const;
    /// Reads exactly that, the kind included; a time with an offset is converted to the device's clock.
    static std::optional<DateTime> FromRoundTrip(std::string_view text);

    /// By a pattern of yyyy, MMMM (the English name), MM, dd, HH, mm, ss, fff; all else stands for itself:
    /// "yyyy-MM-dd HH:mm:ss.fff", "MMMM dd, yyyy".
    std::string Format(std::string_view pattern) const;

private:
    DateTime(Ticks time, Kind kind) : time(time), kind(kind) {}

    /// As its clock shows it, counted from 1970.
    Ticks time = std::chrono::sys_days(std::chrono::year(1) / 1 / 1).time_since_epoch();
    Kind kind = Kind::Unspecified;
};

}
