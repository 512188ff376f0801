#include "quillory/club/accounts/Credentials.h"

#include "engine/text/Utf8.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription {

namespace {

constexpr std::string_view DIGITS = "0123456789";
constexpr std::string_view UPPER = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
constexpr std::string_view LOWER = "abcdefghijklmnopqrstuvwxyz";
constexpr std::string_view NOT_IN_LOCAL_PART = "<>()[]\\,;:@\" \t\n\v\f\r";

bool IsMadeOf(std::string_view text, std::initializer_list<std::string_view> allowed) {
    return std::all_of(text.begin(), text.end(), [&](char character) {
        return std::any_of(allowed.begin(), allowed.end(),
                           [=](std::string_view set) { return set.find(character) != set.npos; });
    });
}

/// The pieces between single dots, none of them empty. Nothing otherwise.
std::vector<std::string_view> Pieces(std::string_view text) {
    std::vector<std::string_view> pieces;
    while (true) {
        const auto dot = text.find('.');
        pieces.push_back(text.substr(0, dot));
        if (pieces.back().empty()) return {};
        if (dot == text.npos) return pieces;
        text.remove_prefix(dot + 1);
    }
}

bool IsLocalPart(std::string_view text) {
    const bool isQuoted = text.size() > 2 && text.front() == '"' && text.back() == '"';
    if (isQuoted) return text.find('\n') == text.npos;
    return text.find_first_of(NOT_IN_LOCAL_PART) == text.npos && !Pieces(text).empty();
}

bool IsAddressInBrackets(std::string_view text) {
    if (text.size() < 2 || text.front() != '[' || text.back() != ']') return false;
    const auto numbers = Pieces(text.substr(1, text.size() - 2));
    return numbers.size() == 4 && std::all_of(numbers.begin(), numbers.end(), [](std::string_view number) {
               return number.size() <= 3 && IsMadeOf(number, {DIGITS});
           });
}

bool IsDomain(std::string_view text) {
    const auto labels = Pieces(text);
    return labels.size() >= 2 && labels.back().size() >= 2 && IsMadeOf(labels.back(), {UPPER, LOWER}) &&
           std::all_of(labels.begin(), labels.end(),
                       [](std::string_view label) { return IsMadeOf(label, {UPPER, LOWER, DIGITS, "-"}); });
}

bool HasLongLine(std::string_view text) {
    constexpr std::size_t SHORTEST_PASSWORD = 8;
    for (std::size_t start = 0; start <= text.size();) {
        const std::string_view line = text.substr(start, text.find('\n', start) - start);
        if (engine::Utf16Length(line) >= SHORTEST_PASSWORD) return true;
        start += line.size() + 1;
    }
    return false;
}

}

bool Credentials::IsEmailValid(std::string_view email) {
    const auto at = email.rfind('@');
    if (at == email.npos) return false;
    const std::string_view domain = email.substr(at + 1);
    return IsLocalPart(email.substr(0, at)) && (IsDomain(domain) || IsAddressInBrackets(domain));
}

bool Credentials::IsPasswordValid(std::string_view input, std::string& message) {
    message.clear();
    const auto require = [&](bool isMet, std::string_view key) {
        if (!isMet) message += SubscriptionLocalizationManager::GetUIValue(key) + "\n";
        return isMet;
    };
    const auto has = [&](std::string_view set) { return input.find_first_of(set) != input.npos; };
    const bool hasDigit = require(has(DIGITS), "password_should_include_digit");
    const bool hasUpper = require(has(UPPER), "password_should_include_upper");
    const bool isLong = require(HasLongLine(input), "password_length_error");
    const bool hasLower = require(has(LOWER), "password_should_include_lower");
    return hasDigit && hasUpper && isLong && hasLower;
}

}
