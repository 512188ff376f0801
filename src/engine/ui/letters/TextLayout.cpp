#include "engine/ui/letters/TextLayout.h"

#include "engine/authored/Fields.h"
#include "engine/ui/letters/Font.h"

namespace engine {

namespace {

/// A hair more than the box, since sums of the same lengths may differ.
constexpr float Tolerance = 0.01f;

bool IsBlank(char32_t code) {
    return code == U' ' || code == U'\t' || code == U'\n';
}

/// Lines of Chinese may end after every character.
bool IsIdeograph(char32_t code) {
    return (code >= 0x2E80 && code <= 0x9FFF) || (code >= 0xF900 && code <= 0xFAFF) ||
           (code >= 0xFF00 && code <= 0xFFEF) || code >= 0x20000;
}

/// Closing marks never begin a line.
bool ClosesWhatStandsBefore(char32_t code) {
    return std::u32string_view(U"，。！？、；：）」』》”’,.!?;:)%").find(code) != std::u32string_view::npos;
}

bool CanBreakBetween(char32_t left, char32_t right) {
    if (ClosesWhatStandsBefore(right)) return false;
    return left == U' ' || left == U'-' || IsIdeograph(left) || IsIdeograph(right);
}

float IconAspect(const TextStyle& style, int icon) {
    if (icon >= static_cast<int>(style.icons.size()) || !style.icons[icon]) return 1;
    const vec2 size = style.icons[icon]->size;
    return size.y > 0 ? size.x / size.y : 1;
}

/// Writes a text into lines from the origin downwards, then moves them to where the style wants them.
class Writer {
public:
    Writer(const MarkedText& text, const TextStyle& style, float maximumWidth)
        : text(text.characters), style(style), maximumWidth(style.wraps ? maximumWidth : Unlimited) {
        result.characters.resize(this->text.size());
    }

    TextLayout Write() {
        int first = 0;
        const int end = static_cast<int>(text.size());
        while (first < end) {
            const int next = FindLineEnd(first);
            AddLine(first, next);
            first = next;
        }
        // After a last line feed there is one more line, for a caret to stand in.
        if (text.empty() || text.back().code == U'\n') AddLine(end, end);
        return std::move(result);
    }

private:
    /// Places the characters from `first` on along the line and says which one begins the next.
    int FindLineEnd(int first) {
        const int end = static_cast<int>(text.size());
        float pen = 0;
        int lastBreak = first;
        const Font::Glyph* previous = nullptr;
        for (int i = first; i < end; ++i) {
            const MarkedCharacter& character = text[i];
            if (i > first && CanBreakBetween(text[i - 1].code, character.code)) lastBreak = i;
            if (character.code == U'\n') {
                Place(i, pen, 0);
                return i + 1;
            }
            const float advance = Advance(character, previous, pen);
            if (pen + advance > maximumWidth + Tolerance && !IsBlank(character.code) && i > first) {
                if (lastBreak > first) return lastBreak;
                result.breaksWords = true;
                return i;
            }
            Place(i, pen, advance);
            pen += advance;
        }
        return end;
    }

    float Advance(const MarkedCharacter& character, const Font::Glyph*& previous, float& pen) const {
        if (character.icon != MarkedCharacter::None) {
            previous = nullptr;
            return IconAspect(style, character.icon) * character.size;
        }
        const Font::Glyph& glyph = Font::Find(character.code);
        if (previous) pen += Font::Kerning(*previous, glyph) * character.size;
        previous = &glyph;
        return glyph.advance * character.size;
    }

    void Place(int index, float pen, float advance) {
        const MarkedCharacter& source = text[index];
        TextCharacter& placed = result.characters[index];
        placed.code = source.code;
        placed.isVisible = !IsBlank(source.code);
        placed.left = pen;
        placed.right = pen + advance;
        placed.size = source.size;
        placed.link = source.link;
        placed.icon = source.icon;
        placed.colors.fill(source.color);
    }

    void AddLine(int first, int next) {
        float size = next > first ? 0 : text.empty() ? style.size : text.back().size;
        TextLine line{.first = first, .count = next - first};
        for (int i = first; i < next; ++i) {
            size = std::max(size, text[i].size);
            if (result.characters[i].isVisible) line.width = result.characters[i].right;
        }
        const float height = size * (Font::Ascent() + Font::Descent());
        const float gap = height * (style.lineSpacing - 1);
        line.top = result.lines.empty() ? 0 : result.lines.back().bottom - gap;
        line.bottom = line.top - height;
        for (int i = first; i < next; ++i) {
            result.characters[i].line = static_cast<int>(result.lines.size());
            result.characters[i].baseline = line.top - size * Font::Ascent();
        }
        result.size = {std::max(result.size.x, line.width), -line.bottom};
        result.lines.push_back(line);
    }

    std::span<const MarkedCharacter> text;
    const TextStyle& style;
    float maximumWidth;
    TextLayout result;
};

void MoveInto(const Rectangle& box, const TextStyle& style, TextLayout& layout) {
    const float top = box.Max().y - (box.size.y - layout.size.y) * ShareBefore(style.verticalAlign);
    for (TextLine& line : layout.lines) {
        const float left = box.min.x + (box.size.x - line.width) * ShareBefore(style.align);
        for (int i = line.first; i < line.first + line.count; ++i) {
            TextCharacter& character = layout.characters[i];
            character.left += left;
            character.right += left;
            character.baseline += top;
        }
        line.top += top;
        line.bottom += top;
    }
}

TextLayout Write(std::string_view text, const TextStyle& style, float size, const Color& color,
                 float maximumWidth) {
    MarkedText marked = ReadMarkup(text, size, color, style.isRich);
    TextLayout layout = Writer(marked, style, maximumWidth).Write();
    layout.links = std::move(marked.links);
    return layout;
}

TextLayout WriteLargest(std::string_view text, const TextStyle& style, const Color& color, vec2 box) {
    float tooLarge = style.size + 1;
    float fitting = std::min(style.smallestSize, style.size);
    TextLayout best = Write(text, style, fitting, color, box.x);
    // Whole sizes are enough, and the full one is the first guess.
    for (float size = style.size; tooLarge - fitting > 1; size = std::floor((fitting + tooLarge) / 2)) {
        if (size <= fitting) break;
        TextLayout attempt = Write(text, style, size, color, box.x);
        if (!attempt.breaksWords && attempt.size.x <= box.x + Tolerance &&
            attempt.size.y <= box.y + Tolerance) {
            best = std::move(attempt);
            fitting = size;
        } else {
            tooLarge = size;
        }
    }
    return best;
}

}

void TextStyle::Fields(FieldVisitor& field) {
    field("size", size);
    field("align", align);
    field("verticalAlign", verticalAlign);
    field("wraps", wraps);
    field("isRich", isRich);
    field("fits", fits);
    field("smallestSize", smallestSize);
    field("lineSpacing", lineSpacing);
    field("icons", icons);
}

TextLayout ArrangeText(std::string_view text, const TextStyle& style, const Color& color,
                       const Rectangle& box) {
    const bool hasRoom = box.size.x > 0;
    TextLayout layout = style.fits && hasRoom
                            ? WriteLargest(text, style, color, box.size)
                            : Write(text, style, style.size, color, hasRoom ? box.size.x : Unlimited);
    MoveInto(box, style, layout);
    return layout;
}

vec2 MeasureText(std::string_view text, const TextStyle& style, float maximumWidth) {
    return Write(text, style, style.size, Color(), maximumWidth).size;
}

}
