/*
 * Reads dates in many written shapes. The text is cut into tokens: numbers, words in small letters
 * and single other characters. The first colon marks the time: what stands before the hour is the
 * date, whose separators are passed over, while time and zone are read strictly from left to right
 * through a shared position. Both fill the same parts, which DateTime::From checks for range at
 * the end. With a zone the result is on the device's clock, without one its kind is unspecified.
 */
#include <charconv>

#include "engine/text/Culture.h"

namespace engine {

namespace {

constexpr std::string_view months[] = {"january", "february", "march",     "april",   "may",      "june",
                                       "july",    "august",   "september", "october", "november", "december"};
constexpr std::string_view weekdays[] = {"monday", "tuesday",  "wednesday", "thursday",
                                         "friday", "saturday", "sunday"};

/// A number, a word in small letters, or a single other character.
struct Token {
    std::string word;
    int number = 0;
    std::size_t digits = 0;
};

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}
bool IsLetter(char c) {
    return (c | 32) >= 'a' && (c | 32) <= 'z';
}

std::vector<Token> Split(std::string_view text) {
    std::vector<Token> tokens;
    for (std::size_t at = 0; at < text.size();) {
        // The test that the rest of the token must pass. Other characters have none and become
        // tokens of one byte.
        const auto kind = IsDigit(text[at]) ? &IsDigit : IsLetter(text[at]) ? &IsLetter : nullptr;
        std::size_t end = at + 1;
        while (kind && end < text.size() && kind(text[end])) ++end;
        Token token{std::string(text.substr(at, end - at))};
        if (kind == &IsDigit) {
            token.digits = end - at;
            // A number too large for an int leaves no tokens at all, and ReadDate then fails for
            // want of numbers.
            if (std::from_chars(text.data() + at, text.data() + end, token.number).ec != std::errc())
                return {};
        }
        for (char& c : token.word)
            if (IsLetter(c)) c = static_cast<char>(c | 32);
        tokens.push_back(std::move(token));
        at = end;
    }
    return tokens;
}

/// From 1; 0 if the word is none of the names or their first letters.
int IndexOf(std::span<const std::string_view> names, std::string_view word) {
    // Three letters are the fewest that tell "march" from "may" and "june" from "july": "ma" gives
    // 0, "sept" gives 9.
    const auto found = std::ranges::find_if(
        names, [&](std::string_view name) { return word.size() >= 3 && name.starts_with(word); });
    return found == names.end() ? 0 : static_cast<int>(found - names.begin()) + 1;
}

class DateReader {
public:
    DateReader(std::string_view text, Culture::DateOrder order) : tokens(Split(text)), order(order) {}

    std::optional<DateTime> Read() {
        // Starts at 1 because the hour stands one token before the colon. In "2025-04-29T08:05"
        // the colon is token 7, so the date is tokens 0 to 5 and the time begins at 6.
        std::size_t timeStart = 1;
        while (timeStart < tokens.size() && tokens[timeStart].word != ":") ++timeStart;
        const bool hasTime = timeStart < tokens.size();
        if (!ReadDate(std::span(tokens).first(hasTime ? timeStart - 1 : tokens.size()))) return {};
        if (hasTime) {
            at = timeStart - 1;
            if (!ReadTime()) return {};
        }
        const auto time = DateTime::From(parts, hasZone ? DateTime::Kind::Utc : DateTime::Kind::Unspecified);
        // The parts were taken as UTC, so the offset still has to come off: 08:05 at +02:00 loses
        // 7200 seconds and is 06:05 UTC.
        return time && hasZone ? time->AddSeconds(-60 * zoneMinutes).ToLocal() : time;
    }

private:
    bool ReadDate(std::span<const Token> date) {
        std::vector<Token> numbers;
        int namedMonth = 0;
        for (const Token& token : date) {
            if (token.digits > 0) {
                numbers.push_back(token);
            } else if (const int month = IndexOf(months, token.word)) {
                namedMonth = month;
            } else if (IsLetter(token.word[0]) && token.word != "t" && IndexOf(weekdays, token.word) == 0) {
                // Words other than a month, a weekday or the "t" before a time make the whole text
                // fail.
                return false;
            }
        }
        // A named month leaves only the day and the year as numbers.
        if (numbers.size() != (namedMonth ? 2u : 3u)) return false;

        // More than two digits show which number is the year, whatever the culture's order. The
        // order decides only when neither end is that long.
        const bool isYearFirst =
            numbers.front().digits > 2 ||
            (!namedMonth && order == Culture::DateOrder::YearFirst && numbers.back().digits <= 2);
        // A copy, because the erase below moves or removes the token.
        const Token year = isYearFirst ? numbers.front() : numbers.back();
        numbers.erase(isYearFirst ? numbers.begin() : numbers.end() - 1);
        // Up to two digits mean 1950 to 2049: 49 is 2049, 50 is 1950. The digits count and not the
        // value, so "0025" stays the year 25.
        parts.year = year.digits > 2 ? year.number : year.number + (year.number < 50 ? 2000 : 1900);
        if (namedMonth) {
            parts.month = namedMonth;
            parts.day = numbers[0].number;
        } else {
            const bool isDayFirst = !isYearFirst && order == Culture::DateOrder::DayFirst;
            // The flag serves as the index: with the day first, 29 and 04 give the month from
            // place 1 and the day from place 0. After a leading year the month comes first.
            parts.month = numbers[isDayFirst].number;
            parts.day = numbers[!isDayFirst].number;
        }
        return true;
    }

    bool ReadTime() {
        if (!TakeNumber(parts.hour) || !Take(":") || !TakeNumber(parts.minute)) return false;
        if (Take(":") && !TakeNumber(parts.second)) return false;
        if (Take(".")) {
            if (at == tokens.size() || tokens[at].digits == 0) return false;
            // Padded or cut to seven digits, the unit of the fraction: "5" becomes 5000000, half a
            // second.
            parts.fraction = std::stoi((tokens[at++].word + "0000000").substr(0, 7));
        }
        while (Take(" ")) {
        }
        // 12 am is hour 0, while 12 pm stays 12 and 1 pm becomes 13.
        if (Take("am")) {
            if (parts.hour == 12) parts.hour = 0;
        } else if (Take("pm") && parts.hour < 12) {
            parts.hour += 12;
        }
        while (Take(" ")) {
        }
        // Tokens left over after the zone make the text fail.
        return ReadZone() && at == tokens.size();
    }

    bool ReadZone() {
        if (Take("z") || Take("gmt") || Take("utc")) return hasZone = true;
        const int sign = Take("+") ? 1 : Take("-") ? -1 : 0;
        if (sign == 0) return true;
        hasZone = true;
        int hours = 0;
        int minutes = 0;
        const bool isJoined = at < tokens.size() && tokens[at].digits == 4;  // "+0200"
        if (!TakeNumber(hours)) return false;
        // "+0530" arrives as the number 530, which splits into 5 hours and 30 minutes.
        if (isJoined) {
            minutes = hours % 100;
            hours /= 100;
        } else if (Take(":") && !TakeNumber(minutes)) {
            return false;
        }
        if (hours >= 24 || minutes >= 60) return false;
        zoneMinutes = sign * (hours * 60 + minutes);
        return true;
    }

    bool Take(std::string_view word) {
        if (at == tokens.size() || tokens[at].word != word) return false;
        ++at;
        return true;
    }
    bool TakeNumber(int& number) {
        if (at == tokens.size() || tokens[at].digits == 0) return false;
        number = tokens[at++].number;
        return true;
    }

    std::vector<Token> tokens;
    Culture::DateOrder order;
    // The next token to read. Take and TakeNumber move it only when they succeed.
    std::size_t at = 0;
    DateTime::Parts parts;
    bool hasZone = false;
    int zoneMinutes = 0;
};

}

std::optional<DateTime> Culture::ParseDate(std::string_view text) const {
    return DateReader(text, dateOrder).Read();
}

}
