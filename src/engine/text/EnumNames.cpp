/*
 * Finds enumeration members by value or by exact name in a list read from the compiler's spelling
 * of 128 consecutive values. An entry's place in that text gives its value. The names are views
 * into the text, which must outlive them.
 */
#include "engine/text/EnumNames.h"

#include <algorithm>

namespace engine {

std::string_view EnumNames::NameOf(int value) const {
    const auto found = std::ranges::find(members, value, &Member::value);
    return found == members.end() ? std::string_view() : found->name;
}

std::optional<int> EnumNames::ValueOf(std::string_view name) const {
    const auto found = std::ranges::find(members, name, &Member::name);
    return found == members.end() ? std::nullopt : std::optional(found->value);
}

EnumNames detail::ReadEnumNames(std::string_view text) {
    constexpr std::string_view beforeValues = "values = <";
    text.remove_prefix(text.rfind(beforeValues) + beforeValues.size());

    EnumNames names;
    for (int value = FirstNamed; value < FirstNamed + NamedCount; ++value) {
        // "game::Colour::Red", or "(game::Colour)7" for a number without a member
        std::size_t end = 0;
        // A comma inside angle brackets separates a type's arguments and doesn't end the entry.
        for (int depth = 0; depth > 0 || (text[end] != ',' && text[end] != '>'); ++end)
            depth += (text[end] == '<') - (text[end] == '>');
        const auto spelled = text.substr(0, end);
        // Leaves "Red", or "Colour)7", whose bracket gives away a number without a member.
        const auto name = spelled.substr(spelled.rfind(':') + 1);
        if (name.find(')') == name.npos) names.members.push_back({value, name});
        // Skips ", " or, after the last entry, ">]".
        text.remove_prefix(end + 2);
    }
    return names;
}

}
