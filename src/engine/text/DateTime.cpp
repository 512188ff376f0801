/*
 * Keeps a time as ten-millionths of a second from 1970, as its own clock shows it, with a kind
 * that tells which clock that is. From checks calendar parts and turns them into this count, Split
 * turns it back, and the text methods build on these two. Conversions between kinds ask the C
 * library for the device's offset. Comparisons, differences and ToUnix go through ToUtc first, so
 * times of different kinds can be mixed.
 */
#include "engine/text/DateTime.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <ctime>

namespace engine {

using namespace std::chrono;

namespace {

// The range AddSeconds keeps to, the same years that From accepts: the start of year 1 to the last
// tick of 9999.
constexpr DateTime::Ticks FirstTick = sys_days(year(1) / 1 / 1).time_since_epoch();
constexpr DateTime::Ticks LastTick = sys_days(year(10000) / 1 / 1).time_since_epoch() - DateTime::Ticks(1);

constexpr std::string_view monthNames[] = {"January",   "February", "March",    "April",
                                           "May",       "June",     "July",     "August",
                                           "September", "October",  "November", "December"};

/// How far the device's clock is ahead of UTC at an instant.
seconds OffsetAt(seconds utc) {
    const std::time_t time = utc.count();
    std::tm parts{};
    localtime_r(&time, &parts);
    return seconds(parts.tm_gmtoff);
}

/// The same for what the device's clock shows.
seconds OffsetAtLocal(seconds local) {
    // gmtime_r merely splits the count into fields. mktime then reads those fields as local time,
    // so the difference between the two counts is the offset.
    const std::time_t time = local.count();
    std::tm parts{};
    gmtime_r(&time, &parts);
    // Has mktime work out for itself whether summer time applies.
    parts.tm_isdst = -1;
    return local - seconds(std::mktime(&parts));
}

// Pads but doesn't cut: 7 in two digits is "07", 123 stays "123". The number must not be negative,
// or the zeros would come before its sign.
void AppendDigits(std::string& text, int number, std::size_t count) {
    const std::string digits = std::to_string(number);
    if (digits.size() < count) text.append(count - digits.size(), '0');
    text += digits;
}

/// Reads fixed columns: "0000-00-00" and the like, where 0 stands for a digit.
bool Matches(std::string_view text, std::string_view columns) {
    if (text.size() != columns.size()) return false;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (columns[i] == '0' ? text[i] < '0' || text[i] > '9' : text[i] != columns[i]) return false;
    return true;
}

// The error result can be ignored because Matches has already shown the columns to be digits, and
// seven of them fit an int.
int NumberAt(std::string_view text, std::size_t start, std::size_t length) {
    int number = 0;
    std::from_chars(text.data() + start, text.data() + start + length, number);
    return number;
}

}

std::optional<DateTime> DateTime::From(const Parts& parts, Kind kind) {
    const auto isIn = [](int number, int first, int last) { return number >= first && number <= last; };
    // Has to come before the casts to unsigned. It lets 30 February through, which ok() then
    // refuses, as it does 29 February outside leap years.
    if (!isIn(parts.year, 1, 9999) || !isIn(parts.month, 1, 12) || !isIn(parts.day, 1, 31)) return {};
    const year_month_day date{year(parts.year), month(static_cast<unsigned>(parts.month)),
                              day(static_cast<unsigned>(parts.day))};
    if (!date.ok()) return {};
    if (!isIn(parts.hour, 0, 23) || !isIn(parts.minute, 0, 59) || !isIn(parts.second, 0, 59) ||
        !isIn(parts.fraction, 0, 9'999'999))
        return {};
    return DateTime(sys_days(date).time_since_epoch() + hours(parts.hour) + minutes(parts.minute) +
                        seconds(parts.second) + Ticks(parts.fraction),
                    kind);
}

DateTime DateTime::UtcNow() {
    return {duration_cast<Ticks>(system_clock::now().time_since_epoch()), Kind::Utc};
}

DateTime DateTime::Now() {
    return UtcNow().ToLocal();
}

DateTime DateTime::FromUnix(double seconds) {
    return DateTime(Ticks(0), Kind::Utc).AddSeconds(seconds);
}

DateTime::Parts DateTime::Split() const {
    // Rounds down and not towards zero, so that times before 1970 get the right day: one tick
    // before 1970 is 31 December 1969, 23:59:59.9999999.
    const auto midnight = floor<days>(time);
    const year_month_day date{sys_days(midnight)};
    const hh_mm_ss clock(time - midnight);
    return {int(date.year()),
            static_cast<int>(unsigned(date.month())),
            static_cast<int>(unsigned(date.day())),
            static_cast<int>(clock.hours().count()),
            static_cast<int>(clock.minutes().count()),
            static_cast<int>(clock.seconds().count()),
            static_cast<int>(clock.subseconds().count())};
}

DateTime DateTime::ToUtc() const {
    if (kind == Kind::Utc) return *this;
    // Unspecified times come here too and are taken for the device's.
    return {time - OffsetAtLocal(floor<seconds>(time)), Kind::Utc};
}

DateTime DateTime::ToLocal() const {
    if (kind == Kind::Local) return *this;
    // Already counts as the device's time, so only the kind changes.
    if (kind == Kind::Unspecified) return {time, Kind::Local};
    return {time + OffsetAt(floor<seconds>(time)), Kind::Local};
}

double DateTime::ToUnix() const {
    return duration<double>(ToUtc().time).count();
}

DateTime DateTime::AddSeconds(double seconds) const {
    if (std::isnan(seconds)) return *this;
    // No step needs to be longer than the whole calendar. This bound keeps infinite and huge
    // values within 64 bits once they are multiplied by ten million; the sum is then held inside
    // the calendar as well.
    constexpr double Calendar = duration<double>(LastTick - FirstTick).count();
    const Ticks step(std::llround(std::clamp(seconds, -Calendar, Calendar) * Ticks::period::den));
    return {std::clamp(time + step, FirstTick, LastTick), kind};
}

double DateTime::SecondsSince(const DateTime& earlier) const {
    return duration<double>(ToUtc().time - earlier.ToUtc().time).count();
}

std::string DateTime::RoundTripText() const {
    std::string text = Format("yyyy-MM-ddTHH:mm:ss.");
    // The pattern's "fff" stops at thousandths, so the seven digits are added separately.
    AppendDigits(text, Split().fraction, 7);
    if (kind == Kind::Utc) text += 'Z';
    if (kind == Kind::Local) {
        const int offset =
            static_cast<int>(duration_cast<minutes>(OffsetAtLocal(floor<seconds>(time))).count());
        // With the sign written on its own, both numbers can be positive: -210 minutes become
        // "-03:30".
        text += offset < 0 ? '-' : '+';
        AppendDigits(text, std::abs(offset) / 60, 2);
        text += ':';
        AppendDigits(text, std::abs(offset) % 60, 2);
    }
    return text;
}

std::optional<DateTime> DateTime::FromRoundTrip(std::string_view text) {
    constexpr std::string_view columns = "0000-00-00T00:00:00.0000000";
    if (!Matches(text.substr(0, columns.size()), columns)) return {};
    // substr would throw for a start beyond the end, but the match above has shown that the text
    // is long enough.
    const std::string_view zone = text.substr(columns.size());
    const auto time =
        From({NumberAt(text, 0, 4), NumberAt(text, 5, 2), NumberAt(text, 8, 2), NumberAt(text, 11, 2),
              NumberAt(text, 14, 2), NumberAt(text, 17, 2), NumberAt(text, 20, 7)},
             zone.empty() ? Kind::Unspecified : Kind::Utc);
    if (!time || zone.empty() || zone == "Z") return time;
    if (!Matches(zone, "+00:00") && !Matches(zone, "-00:00")) return {};
    // The fields were read as UTC though they show another clock. 08:05:03 with "+02:00" loses
    // 7200 seconds, which gives 06:05:03 UTC, and then moves to the device's clock.
    const int offset = (NumberAt(zone, 1, 2) * 60 + NumberAt(zone, 4, 2)) * 60;
    return time->AddSeconds(zone[0] == '-' ? offset : -offset).ToLocal();
}

std::string DateTime::Format(std::string_view pattern) const {
    const Parts parts = Split();
    const std::pair<std::string_view, int> numbers[] = {
        {"yyyy", parts.year},
        {"MM", parts.month},
        {"dd", parts.day},
        {"HH", parts.hour},
        {"mm", parts.minute},
        {"ss", parts.second},
        {"fff", parts.fraction / 10'000},
    };
    std::string text;
    while (!pattern.empty()) {
        std::size_t length = 1;
        // Tested before the table, where "MM" would match twice and write "0404" for April.
        if (pattern.starts_with("MMMM")) {
            text += monthNames[parts.month - 1];
            length = 4;
        } else if (const auto found = std::ranges::find_if(
                       numbers, [&](const auto& number) { return pattern.starts_with(number.first); });
                   found != std::end(numbers)) {
            // The name's length is also the width, so the year 33 is written "0033".
            AppendDigits(text, found->second, found->first.size());
            length = found->first.size();
        } else {
            text += pattern[0];
        }
        pattern.remove_prefix(length);
    }
    return text;
}

}
