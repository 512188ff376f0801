/*
 * Fills in patterns in one pass from left to right, so that what was put in is not searched for
 * places again.
 */
#include "engine/text/Placeholders.h"

namespace engine {

std::string FillIn(std::string_view pattern, std::initializer_list<std::string_view> values) {
    std::string text;
    while (!pattern.empty()) {
        const bool isPlaceholder = pattern.size() >= 3 && pattern[0] == '{' && pattern[2] == '}';
        // A character below "0" becomes a huge index in the cast. Like a digit beyond the values,
        // it leaves the brace as plain text.
        const auto index = isPlaceholder ? static_cast<std::size_t>(pattern[1] - '0') : values.size();
        if (index < values.size()) {
            text += values.begin()[index];
            pattern.remove_prefix(3);
        } else {
            text += pattern[0];
            pattern.remove_prefix(1);
        }
    }
    return text;
}

std::string ReplaceAll(std::string text, std::string_view place, std::string_view value) {
    for (std::size_t at = 0; (at = text.find(place, at)) != text.npos; at += value.size())
        text.replace(at, place.size(), value);
    return text;
}

}
