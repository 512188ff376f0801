#pragma once
#include <charconv>
#include <optional>
#include <string_view>
#include <vector>

namespace Quillory::QuilPulsePackage {

/// Nothing unless the whole text is a number of that type.
template <class Integer>
std::optional<Integer> ReadInteger(std::string_view text) {
    Integer number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

inline std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (std::size_t at; (at = text.find(separator)) != text.npos; text.remove_prefix(at + 1))
        parts.push_back(text.substr(0, at));
    parts.push_back(text);
    return parts;
}

}
