#include "engine/ui/letters/Text.h"

#include "engine/authored/Fields.h"
#include "engine/drawing/Texture.h"
#include "engine/ui/letters/Font.h"

namespace engine {

namespace {

constexpr std::array<std::uint32_t, 6> QuadIndices{0, 1, 2, 0, 2, 3};

void AddCharacter(DrawList& list, const DrawState& state, const Rectangle& place, vec2 uvMin, vec2 uvMax,
                  const std::array<Color, 4>& colors) {
    const vec2 max = place.Max();
    const DrawList::Shape quad = list.Add(state, 4, QuadIndices.size());
    quad.vertices[0] = {{place.min, 0}, uvMin, {0, 0}, Packed(colors[0])};
    quad.vertices[1] = {{place.min.x, max.y, 0}, {uvMin.x, uvMax.y}, {0, 1}, Packed(colors[1])};
    quad.vertices[2] = {{max, 0}, uvMax, {1, 1}, Packed(colors[2])};
    quad.vertices[3] = {{max.x, place.min.y, 0}, {uvMax.x, uvMin.y}, {1, 0}, Packed(colors[3])};
    for (std::size_t i = 0; i < QuadIndices.size(); ++i) quad.indices[i] = quad.base + QuadIndices[i];
}

}

void Text::SetText(std::string newText) {
    if (newText == text) return;
    text = std::move(newText);
    MarkChanged();
}

void Text::SetStyle(TextStyle newStyle) {
    style = std::move(newStyle);
    MarkChanged();
}

void Text::SetFontSize(float size) {
    if (size == style.size) return;
    style.size = size;
    MarkChanged();
}

void Text::MarkChanged() {
    isArranged = false;
    measures.fill({});
    ShapeChanged();
}

void Text::Reveal(int count) {
    if (std::exchange(revealed, count) != count) ShapeChanged();
}

vec2 Text::PreferredSize(float maximumWidth) const {
    for (const Measure& known : measures)
        if (known.width == maximumWidth) return known.size;
    measures[1] = measures[0];
    measures[0] = {maximumWidth, MeasureText(text, style, maximumWidth)};
    return measures[0].size;
}

std::span<TextCharacter> Text::Characters() {
    return Arranged().characters;
}

std::span<const TextLine> Text::Lines() {
    return Arranged().lines;
}

TextLayout& Text::Arranged() {
    const Rectangle box = Box();
    if (!isArranged || box.min != arrangedBox.min || box.size != arrangedBox.size) {
        layout = ArrangeText(text, style, WritingColor(), box);
        arrangedBox = box;
        isArranged = true;
        ShapeChanged();
    }
    return layout;
}

std::string_view Text::LinkAt(vec2 screenPoint) {
    vec2 point;
    if (!ToLabel(screenPoint, point)) return {};
    const TextLayout& arranged = Arranged();
    for (const TextCharacter& character : arranged.characters) {
        if (character.link == MarkedCharacter::None) continue;
        const TextLine& line = arranged.lines[character.line];
        if (point.x >= character.left && point.x <= character.right && point.y >= line.bottom &&
            point.y <= line.top)
            return arranged.links[character.link];
    }
    return {};
}

void Text::TextFields(FieldVisitor& field) {
    field("text", text);
    style.Fields(field);
}

void Text::Write(DrawList& list, const DrawState& state, float pixelsPerUnit) {
    const auto characters = std::span(Arranged().characters);
    const std::size_t shown =
        revealed == All ? characters.size() : std::min<std::size_t>(revealed, characters.size());
    for (const TextCharacter& character : characters.first(shown)) {
        if (!character.isVisible) continue;
        if (character.icon != MarkedCharacter::None) {
            WriteIcon(list, state, character);
            continue;
        }
        const int pixelHeight = std::max(1, static_cast<int>(std::lround(character.size * pixelsPerUnit)));
        const Font::Image& image = Font::Draw(Font::Find(character.code), pixelHeight);
        if (!image.texture) continue;
        const float unitsPerPixel = character.size / static_cast<float>(pixelHeight);
        DrawState own = state;
        own.texture = image.texture;
        // Letters that stand on whole pixels have sharp edges.
        const vec2 pen{character.left, std::round(character.baseline / unitsPerPixel) * unitsPerPixel};
        AddCharacter(list, own, {pen + image.pixels.min * unitsPerPixel, image.pixels.size * unitsPerPixel},
                     image.uvMin, image.uvMax, character.colors);
    }
}

void Text::WriteIcon(DrawList& list, DrawState state, const TextCharacter& character) const {
    if (character.icon >= static_cast<int>(style.icons.size()) || !style.icons[character.icon]) return;
    const Sprite& icon = *style.icons[character.icon];
    state.texture = icon.GetTexture();
    // It stands in the line like a capital letter with a little room around it.
    const float scale = character.size / icon.size.y;
    const vec2 corner{character.left, character.baseline - character.size * 0.15f};
    AddCharacter(list, state, {corner + icon.drawn.min * scale, icon.drawn.size * scale}, icon.uvMin,
                 icon.uvMax, character.colors);
}

}
