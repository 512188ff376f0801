#include "quillory/club/games/groups/AccentColor.h"

#include <algorithm>
#include <string>

namespace Quillory::Subscription {

namespace {

struct NamedColor {
    std::string_view name;
    std::string_view hex;
};
constexpr NamedColor NAMED_COLORS[] = {
    {"aqua", "#00ffff"},    {"black", "#000000"},    {"blue", "#0000ff"},      {"brown", "#a52a2a"},
    {"cyan", "#00ffff"},    {"darkblue", "#0000a0"}, {"fuchsia", "#ff00ff"},   {"gray", "#808080"},
    {"green", "#008000"},   {"grey", "#808080"},     {"lightblue", "#add8e6"}, {"lime", "#00ff00"},
    {"magenta", "#ff00ff"}, {"maroon", "#800000"},   {"navy", "#000080"},      {"olive", "#808000"},
    {"orange", "#ffa500"},  {"purple", "#800080"},   {"red", "#ff0000"},       {"silver", "#c0c0c0"},
    {"teal", "#008080"},    {"white", "#ffffff"},    {"yellow", "#ffff00"},
};

}

std::optional<engine::Color> AccentColor(std::string_view text) {
    std::string hex(text);
    const auto named = std::ranges::find(NAMED_COLORS, text, &NamedColor::name);
    if (named != std::end(NAMED_COLORS)) hex = named->hex;
    // Each digit of the short form stands for two.
    if (hex.size() == 4 || hex.size() == 5) {
        const std::string digits = hex.substr(1);
        hex.resize(1);
        for (const char digit : digits) hex.append(2, digit);
    }
    engine::Color color;
    return engine::Color::FromHex(hex, color) ? std::optional(color) : std::nullopt;
}

}
