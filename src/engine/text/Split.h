#pragma once
#include <string_view>
#include <vector>

namespace engine {

/// "a;;b" has three parts, and an empty text one. They lie in the text itself.
inline std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (std::size_t at; (at = text.find(separator)) != text.npos; text.remove_prefix(at + 1))
        parts.push_back(text.substr(0, at));
    parts.push_back(text);
    return parts;
}

}
