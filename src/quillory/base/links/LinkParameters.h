#pragma once
#include <charconv>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Ref.h"
#include "engine/text/EnumNames.h"

namespace Quillory::DeepLinking {

/// What a link's query says, by name and still escaped.
using LinkValues = std::map<std::string, std::string, std::less<>>;

/// Nothing when a name comes twice. What is no pair of a name and a value is passed over.
std::optional<LinkValues> ParseQueryString(std::string_view query);

namespace detail {

void Convert(const std::string& text, std::string& value);
void Convert(const std::string& text, bool& value);
void Convert(const std::string& text, int& value);
void Convert(const std::string& text, std::int64_t& value);
void Convert(const std::string& text, float& value);
void Convert(const std::string& text, double& value);
/// Separated by ";".
void Convert(const std::string& text, std::vector<std::string>& value);
int ConvertEnum(const std::string& text, const engine::EnumNames& names);

std::string Unescape(const std::string& text);
void LogFailure(std::string_view name, std::string_view type, const std::string& reason);

}

/// The value of that name for an operation's parameter: nothing, 0 or false where the link has none or one
/// that does not fit, which is logged.
template <class T>
T ReadParameter(const LinkValues& values, std::string_view name) {
    T value{};
    const auto found = values.find(name);
    if (found == values.end()) return value;
    try {
        const std::string text = detail::Unescape(found->second);
        if constexpr (std::is_enum_v<T>) {
            value = static_cast<T>(detail::ConvertEnum(text, engine::NamesOf<T>()));
        } else {
            detail::Convert(text, value);
        }
    } catch (const std::invalid_argument& error) {
        detail::LogFailure(name, engine::TypeName<T>(), error.what());
        value = {};
    }
    return value;
}

}
