#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {

/// One character of a text after its markup was read.
struct MarkedCharacter {
    static constexpr int None = -1;

    /// A line feed ends a line; an icon has `IconCode`.
    char32_t code = 0;
    float size = 0;
    Color color;
    /// The number of the link it belongs to.
    int link = None;
    /// The number of the label's icon that stands here.
    int icon = None;
};
constexpr char32_t IconCode = 0xFFFC;

struct MarkedText {
    std::vector<MarkedCharacter> characters;
    /// The ids of the links in the order of the text.
    std::vector<std::string> links;
};

/// "#RRGGBB", "#RRGGBBAA" or a name such as "red". Nothing for anything else.
std::optional<Color> ReadColor(std::string_view text);

/// Reads `<color=#RRGGBBAA>`, `<size=40>` or `<size=80%>`, `<link=id>`, each with its end, `<sprite=0>` (with
/// `tint=1` in the colour of the text) and `<br>`. What is no markup stays as it stands. Without `isRich`
/// only line feeds count.
MarkedText ReadMarkup(std::string_view text, float size, const Color& color, bool isRich);

}
