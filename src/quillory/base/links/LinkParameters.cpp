#include "quillory/base/links/LinkParameters.h"

#include <algorithm>
#include <cctype>

#include "engine/text/Culture.h"
#include "engine/text/Letters.h"
#include "engine/text/Numbers.h"
#include "engine/text/Placeholders.h"
#include "engine/text/Split.h"
#include "engine/text/Uri.h"
#include "engine/text/Utf8.h"
#include "quillory/base/developers/SDKDebug.h"

namespace Quillory::DeepLinking {

namespace {

bool IsWordCharacter(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

bool IsName(std::string_view text) {
    return !text.empty() && IsWordCharacter(text[0]) &&
           std::ranges::all_of(text, [](char c) { return IsWordCharacter(c) || c == '.'; });
}

std::string Trimmed(std::string_view text) {
    const auto isBlank = [](char c) { return std::isspace(static_cast<unsigned char>(c)); };
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return std::string(text);
}

/// For messages. A link can be of any length.
std::string Quoted(std::string_view text) {
    constexpr std::size_t Longest = 50;
    return "\"" + std::string(engine::CutUtf16(text, Longest)) + "\"";
}

template <class T>
T ReadWhole(const std::string& text) {
    std::string_view digits = text;
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    if (const auto number = engine::ReadInteger<T>(digits)) return *number;
    throw std::invalid_argument(Quoted(text) + " is no such number");
}

}

std::optional<LinkValues> ParseQueryString(std::string_view query) {
    LinkValues values;
    for (std::size_t start = query.find_first_of("?&"); start != query.npos;) {
        const std::size_t end = query.find_first_of("?&", start + 1);
        const std::string_view pair = query.substr(start + 1, end == query.npos ? end : end - start - 1);
        const std::size_t equals = std::min(pair.find('='), pair.size());
        const std::string_view name = pair.substr(0, equals);
        start = end;
        if (equals + 1 >= pair.size() || !IsName(name)) continue;
        if (!values.emplace(name, pair.substr(equals + 1)).second) return {};
    }
    return values;
}

namespace detail {

void Convert(const std::string& text, std::string& value) {
    value = text;
}

void Convert(const std::string& text, bool& value) {
    const std::string word = engine::InSmallLetters(Trimmed(text));
    if (word != "true" && word != "false")
        throw std::invalid_argument(Quoted(text) + " is neither true nor false");
    value = word == "true";
}

void Convert(const std::string& text, int& value) {
    value = ReadWhole<int>(Trimmed(text));
}

void Convert(const std::string& text, std::int64_t& value) {
    value = ReadWhole<std::int64_t>(Trimmed(text));
}

void Convert(const std::string& text, float& value) {
    double number = 0;
    Convert(text, number);
    value = static_cast<float>(number);
}

void Convert(const std::string& text, double& value) {
    const auto number = engine::Culture::Invariant().ParseNumber(text);
    if (!number) throw std::invalid_argument(Quoted(text) + " is no number");
    value = *number;
}

void Convert(const std::string& text, std::vector<std::string>& value) {
    for (const std::string_view part : engine::Split(text, ';')) value.emplace_back(part);
}

int ConvertEnum(const std::string& text, const engine::EnumNames& names) {
    int flags = 0;
    for (const std::string_view part : engine::Split(text, ',')) {
        const std::string member = Trimmed(part);
        const auto value = names.ValueOf(member);
        flags |= value ? *value : ReadWhole<int>(member);
    }
    return flags;
}

std::string Unescape(const std::string& text) {
    return engine::UnescapeUriData(text);
}

void LogFailure(std::string_view name, std::string_view type, const std::string& reason) {
    SDKDebug::Log(SDKDebug::ServiceName::DeepLinking,
                  engine::FillIn("[DeepLinking] Error! Provided parameter {0} cannot be converted to {1}. "
                                 "\nFull message: {2}",
                                 {name, type, reason}));
}

}

}
