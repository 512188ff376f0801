#include "engine/text/Culture.h"

#include <atomic>
#include <charconv>
#include <cstdlib>
#include <limits>

#include "engine/text/Utf8.h"

namespace engine {

namespace {

using enum Culture::DateOrder;

constexpr std::string_view Blank = " ";

constexpr Culture cultures[] = {
    {"af-ZA", ",", Blank, YearFirst}, {"ar-EG", ".", ",", DayFirst},    {"be-BY", ",", Blank, DayFirst},
    {"bg-BG", ",", Blank, DayFirst},  {"ca-ES", ",", ".", DayFirst},    {"cs-CZ", ",", Blank, DayFirst},
    {"da-DK", ",", ".", DayFirst},    {"de-AT", ",", Blank, DayFirst},  {"de-CH", ".", "’", DayFirst},
    {"de-DE", ",", ".", DayFirst},    {"el-GR", ",", ".", DayFirst},    {"en-AU", ".", ",", DayFirst},
    {"en-CA", ".", ",", YearFirst},   {"en-GB", ".", ",", DayFirst},    {"en-IN", ".", ",", DayFirst},
    {"en-US", ".", ",", MonthFirst},  {"es-ES", ",", ".", DayFirst},    {"es-MX", ".", ",", DayFirst},
    {"et-EE", ",", Blank, DayFirst},  {"eu-ES", ",", ".", YearFirst},   {"fi-FI", ",", Blank, DayFirst},
    {"fo-FO", ",", ".", DayFirst},    {"fr-CA", ",", Blank, YearFirst}, {"fr-FR", ",", Blank, DayFirst},
    {"he-IL", ".", ",", DayFirst},    {"hr-HR", ",", ".", DayFirst},    {"hu-HU", ",", Blank, YearFirst},
    {"id-ID", ",", ".", DayFirst},    {"is-IS", ",", ".", DayFirst},    {"it-IT", ",", ".", DayFirst},
    {"ja-JP", ".", ",", YearFirst},   {"ko-KR", ".", ",", YearFirst},   {"lt-LT", ",", Blank, YearFirst},
    {"lv-LV", ",", Blank, DayFirst},  {"nb-NO", ",", Blank, DayFirst},  {"nl-NL", ",", ".", DayFirst},
    {"pl-PL", ",", Blank, DayFirst},  {"pt-BR", ",", ".", DayFirst},    {"pt-PT", ",", Blank, DayFirst},
    {"ro-RO", ",", ".", DayFirst},    {"ru-RU", ",", Blank, DayFirst},  {"sk-SK", ",", Blank, DayFirst},
    {"sl-SI", ",", ".", DayFirst},    {"sr-RS", ",", ".", DayFirst},    {"sv-SE", ",", Blank, YearFirst},
    {"th-TH", ".", ",", DayFirst},    {"tr-TR", ",", ".", DayFirst},    {"uk-UA", ",", Blank, DayFirst},
    {"vi-VN", ",", ".", DayFirst},    {"zh-CN", ".", ",", YearFirst},   {"zh-TW", ".", ",", YearFirst},
};

const Culture* Find(std::string_view name) {
    const auto found = std::ranges::find(cultures, name, &Culture::name);
    return found == std::end(cultures) ? nullptr : found;
}

const Culture* FromEnvironment() {
    for (const char* variable : {"LC_ALL", "LC_NUMERIC", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        std::string name = std::string(value).substr(0, 5);  // "de_DE.UTF-8"
        std::ranges::replace(name, '_', '-');
        if (const Culture* found = Find(name)) return found;
        break;
    }
    return Find("en-US");
}

std::atomic<const Culture*>& CurrentPointer() {
    static std::atomic<const Culture*> current = FromEnvironment();
    return current;
}

bool Take(std::string_view& text, std::string_view part) {
    if (part.empty() || !text.starts_with(part)) return false;
    text.remove_prefix(part.size());
    return true;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t start = text.find_first_not_of(blanks);
    return start == text.npos ? std::string_view()
                              : text.substr(start, text.find_last_not_of(blanks) + 1 - start);
}

bool TakeDigits(std::string_view& text, std::string& digits) {
    const std::size_t count = std::min(text.find_first_not_of("0123456789"), text.size());
    digits += text.substr(0, count);
    text.remove_prefix(count);
    return count > 0;
}

bool TakeGroup(std::string_view& text, std::string_view separator) {
    if (separator != Blank) return Take(text, separator);
    return Take(text, " ") || Take(text, "\u00A0") || Take(text, "\u202F");
}

}

const Culture& Culture::Current() {
    return *CurrentPointer();
}

void Culture::SetCurrent(std::string_view name) {
    if (const Culture* found = Find(name)) CurrentPointer() = found;
}

const Culture& Culture::Invariant() {
    static constexpr Culture invariant{"", ".", ",", MonthFirst};
    return invariant;
}

std::span<const Culture> Culture::All() {
    return cultures;
}

std::optional<double> Culture::ParseNumber(std::string_view text) const {
    text = Trim(text);
    const bool isInParentheses = text.starts_with('(') && text.ends_with(')');
    if (isInParentheses) text = Trim(text.substr(1, text.size() - 2));
    bool isNegative = isInParentheses;
    const auto takeSign = [&] {
        if (isInParentheses) return true;
        if (Take(text, "-")) return isNegative = true;
        return Take(text, "+");
    };
    const bool hasSign = takeSign();
    if (text == "Infinity")
        return isNegative ? -std::numeric_limits<double>::infinity()
                          : std::numeric_limits<double>::infinity();
    if (text == "NaN") return std::numeric_limits<double>::quiet_NaN();

    std::string plain;
    bool hasDigits = TakeDigits(text, plain);
    while (hasDigits && TakeGroup(text, groupSeparator)) TakeDigits(text, plain);
    if (Take(text, decimalSeparator)) {
        plain += '.';
        hasDigits |= TakeDigits(text, plain);
    }
    if (!hasDigits) return {};
    if (Take(text, "e") || Take(text, "E")) {
        plain += 'e';
        if (Take(text, "-")) plain += '-';
        Take(text, "+");
        if (!TakeDigits(text, plain)) return {};
    }
    text = Trim(text);
    if (!hasSign) takeSign();
    if (!text.empty()) return {};

    double number = 0;
    if (std::from_chars(plain.data(), plain.data() + plain.size(), number).ec != std::errc()) return {};
    return isNegative ? -number : number;
}

}
