#include "engine/drawing/SpriteShape.h"

namespace engine {

namespace {

/// Where a line across the sprite lies in the sprite (art pixels) and in the area (local units).
struct Line {
    float inSprite;
    float inArea;
};

/// The lines along one axis between which a sliced sprite is stretched evenly over so many local units.
std::array<Line, 4> SliceLines(const Sprite& sprite, int axis, float areaSize) {
    const float size = sprite.size[axis];
    const float lowBorder = sprite.border[axis];
    const float highBorder = sprite.border[axis + 2];
    const float wanted = areaSize * Sprite::PixelsPerUnit;
    // Borders that have no room share what there is.
    const float squeeze = std::min(1.0f, wanted / std::max(lowBorder + highBorder, 1e-5f));
    const float low = lowBorder * squeeze;
    const float high = highBorder * squeeze;
    const float middle = std::max(size - lowBorder - highBorder, 1e-5f);
    const auto place = [&](float at) {
        if (at < lowBorder) return at * squeeze;
        if (at > size - highBorder) return wanted - (size - at) * squeeze;
        return low + (at - lowBorder) / middle * (wanted - low - high);
    };
    std::array<Line, 4> lines;
    const float drawnMin = sprite.drawn.min[axis];
    const float drawnMax = sprite.drawn.Max()[axis];
    const std::array<float, 4> places{drawnMin, std::clamp(lowBorder, drawnMin, drawnMax),
                                      std::clamp(size - highBorder, drawnMin, drawnMax), drawnMax};
    for (std::size_t i = 0; i < lines.size(); ++i)
        lines[i] = {places[i], place(places[i]) / Sprite::PixelsPerUnit};
    return lines;
}

/// One piece of a sprite, between two lines along each axis.
struct Piece {
    Line left, right, bottom, top;
};

void AddPiece(DrawList& list, const DrawState& state, const Sprite& sprite, const SpriteShape& shape,
              const Piece& piece) {
    if (piece.left.inArea >= piece.right.inArea || piece.bottom.inArea >= piece.top.inArea) return;
    const auto uv = [&](float x, float y) {
        const vec2 share = (vec2(x, y) - sprite.drawn.min) / sprite.drawn.size;
        return sprite.uvMin + (sprite.uvMax - sprite.uvMin) * share;
    };
    const vec2 min(piece.left.inArea, piece.bottom.inArea);
    const vec2 max(piece.right.inArea, piece.top.inArea);
    list.AddQuad(state, Corners(shape.world, {shape.area.min + min, max - min}),
                 uv(piece.left.inSprite, piece.bottom.inSprite), uv(piece.right.inSprite, piece.top.inSprite),
                 shape.color, {min / shape.area.size, (max - min) / shape.area.size});
}

void AddSliced(DrawList& list, const DrawState& state, const Sprite& sprite, const SpriteShape& shape) {
    const auto columns = SliceLines(sprite, 0, shape.area.size.x);
    const auto rows = SliceLines(sprite, 1, shape.area.size.y);
    for (std::size_t y = 0; y + 1 < rows.size(); ++y)
        for (std::size_t x = 0; x + 1 < columns.size(); ++x)
            AddPiece(list, state, sprite, shape, {columns[x], columns[x + 1], rows[y], rows[y + 1]});
}

void AddTiled(DrawList& list, const DrawState& state, const Sprite& sprite, const SpriteShape& shape) {
    const vec2 size = shape.area.size;
    const vec2 step = sprite.size / Sprite::PixelsPerUnit;
    // A line of the sprite within one tile, cut off at the area's end.
    const auto place = [&](int axis, float tile, float at) {
        const float end = (size[axis] - tile) * Sprite::PixelsPerUnit;
        const float cut = std::min(at, end);
        return Line{cut, tile + cut / Sprite::PixelsPerUnit};
    };
    const vec2 drawnMax = sprite.drawn.Max();
    for (float y = 0; y < size.y; y += step.y)
        for (float x = 0; x < size.x; x += step.x)
            AddPiece(list, state, sprite, shape,
                     {place(0, x, sprite.drawn.min.x), place(0, x, drawnMax.x),
                      place(1, y, sprite.drawn.min.y), place(1, y, drawnMax.y)});
}

}

std::array<vec3, 4> Corners(const mat4& world, const Rectangle& area) {
    const vec3 corner = vec3(world * vec4(area.min, 0, 1));
    const vec3 across = vec3(world[0]) * area.size.x;
    const vec3 up = vec3(world[1]) * area.size.y;
    return {corner, corner + up, corner + up + across, corner + across};
}

void AddSprite(DrawList& list, const DrawState& state, const Sprite& sprite, const SpriteShape& shape) {
    if (sprite.drawn.size.x <= 0 || sprite.drawn.size.y <= 0) return;
    if (shape.fit == SpriteFit::Tiled) {
        AddTiled(list, state, sprite, shape);
    } else {
        AddSliced(list, state, sprite, shape);
    }
}

}
