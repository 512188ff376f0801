#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Sprite.h"
#include "engine/ui/Align.h"
#include "engine/ui/letters/Markup.h"

namespace engine {

class FieldVisitor;

/// How a text is written. Lengths are units of the label.
struct TextStyle {
    float size = 36;
    HorizontalAlign align = HorizontalAlign::Centre;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    /// Long lines go on in the next one.
    bool wraps = true;
    /// Reads markup, see `ReadMarkup`.
    bool isRich = true;
    /// Takes the largest size from `smallestSize` to `size` with which the text fits into the label.
    bool fits = false;
    float smallestSize = 10;
    /// Multiplies the height of the lines.
    float lineSpacing = 1;
    /// What `<sprite=0>` and its like show.
    std::vector<Asset<Sprite>> icons;

    void Fields(FieldVisitor& field);
};

/// One character as it stands in a label, relative to the label's pivot.
struct TextCharacter {
    char32_t code = 0;
    /// Blanks and ends of lines are not.
    bool isVisible = false;
    int line = 0;
    /// The edges of its room in the line.
    float left = 0;
    float right = 0;
    float baseline = 0;
    float size = 0;
    int link = MarkedCharacter::None;
    int icon = MarkedCharacter::None;
    /// Bottom left, top left, top right, bottom right.
    std::array<Color, 4> colors;
};

struct TextLine {
    int first = 0;
    int count = 0;
    /// Without the blanks at its end.
    float width = 0;
    float bottom = 0;
    float top = 0;
};

/// A text with every character in its place.
struct TextLayout {
    std::vector<TextCharacter> characters;
    std::vector<TextLine> lines;
    std::vector<std::string> links;
    vec2 size{0};
    /// A line was too short even for one word.
    bool breaksWords = false;
};

constexpr float Unlimited = 1e9f;
/// Places a text in a box, or around the corner of one without a width.
TextLayout ArrangeText(std::string_view text, const TextStyle& style, const Color& color,
                       const Rectangle& box);

/// The size that the text takes when its lines may be so wide.
vec2 MeasureText(std::string_view text, const TextStyle& style, float maximumWidth = Unlimited);

}
