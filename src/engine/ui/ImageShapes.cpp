#include "engine/ui/ImageShapes.h"

#include <numbers>

namespace engine {

namespace {

constexpr std::uint32_t White = 0xffffffff;

/// A part of a sprite, in its pixels, laid over a part of an element.
struct Patch {
    const Sprite& sprite;
    Rectangle source;
    Rectangle target;

    /// Where the packed part of the sprite lies in the target; beyond it there are other pictures.
    Rectangle Drawn() const {
        const vec2 min = glm::clamp(sprite.drawn.min, source.min, source.Max());
        const vec2 max = glm::clamp(sprite.drawn.Max(), source.min, source.Max());
        const vec2 scale = target.size / glm::max(source.size, vec2(1e-6f));
        return {target.min + (min - source.min) * scale, (max - min) * scale};
    }

    Vertex At(vec2 point) const {
        const vec2 pixel =
            source.min + (point - target.min) * source.size / glm::max(target.size, vec2(1e-6f));
        const vec2 share = (pixel - sprite.drawn.min) / glm::max(sprite.drawn.size, vec2(1e-6f));
        return {vec3(point, 0), sprite.uvMin + (sprite.uvMax - sprite.uvMin) * share, pixel / sprite.size,
                White};
    }

    void Add(DrawList& list, const DrawState& state) const {
        const Rectangle drawn = Drawn();
        if (drawn.size.x <= 0 || drawn.size.y <= 0) return;
        const vec2 max = drawn.Max();
        const std::array corners{drawn.min, vec2(drawn.min.x, max.y), max, vec2(max.x, drawn.min.y)};
        AddPolygon(list, state, corners);
    }

    void AddPolygon(DrawList& list, const DrawState& state, std::span<const vec2> points) const {
        if (points.size() < 3) return;
        const DrawList::Shape shape = list.Add(state, points.size(), (points.size() - 2) * 3);
        for (std::size_t i = 0; i < points.size(); ++i) shape.vertices[i] = At(points[i]);
        for (std::uint32_t i = 0; i + 2 < points.size(); ++i) {
            shape.indices[3 * i] = shape.base;
            shape.indices[3 * i + 1] = shape.base + i + 1;
            shape.indices[3 * i + 2] = shape.base + i + 2;
        }
    }
};

Rectangle Whole(const Sprite& sprite) {
    return {vec2(0), sprite.size};
}

/// Keeps what lies on one side of a line along an axis: above `limit`, or below it with a `sign` of -1.
std::vector<vec2> Cut(const std::vector<vec2>& polygon, int axis, float limit, float sign) {
    std::vector<vec2> kept;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const vec2 from = polygon[i];
        const vec2 to = polygon[(i + 1) % polygon.size()];
        const float before = (from[axis] - limit) * sign;
        const float after = (to[axis] - limit) * sign;
        if (before >= 0) kept.push_back(from);
        if ((before > 0 && after < 0) || (before < 0 && after > 0))
            kept.push_back(Mix(from, to, before / (before - after)));
    }
    return kept;
}

std::vector<vec2> Inside(std::vector<vec2> polygon, const Rectangle& rect) {
    for (int axis = 0; axis < 2; ++axis) {
        polygon = Cut(polygon, axis, rect.min[axis], 1);
        polygon = Cut(polygon, axis, rect.Max()[axis], -1);
    }
    return polygon;
}

/// The sector of a clock face, in wedges that are narrow enough to be triangles.
void AddSector(DrawList& list, const DrawState& state, const Patch& patch, float amount, bool isClockwise) {
    constexpr int Wedges = 8;
    const Rectangle drawn = patch.Drawn();
    const vec2 centre = patch.target.Centre();
    // Beyond the corners even in the middle of a wedge.
    const float reach = glm::length(patch.target.size);
    const auto rim = [&](float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        return centre + vec2(isClockwise ? std::sin(angle) : -std::sin(angle), std::cos(angle)) * reach;
    };
    for (int i = 0; i < Wedges && i < amount * Wedges; ++i) {
        const float from = static_cast<float>(i) / Wedges;
        const float to = std::min(static_cast<float>(i + 1) / Wedges, amount);
        patch.AddPolygon(list, state, Inside({centre, rim(from), rim(to)}, drawn));
    }
}

}

void AddStretched(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect) {
    Patch{sprite, Whole(sprite), rect}.Add(list, state);
}

void AddSliced(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect) {
    const vec4& border = sprite.border;
    // An element smaller than its corners gets smaller corners.
    const vec2 corners{border.x + border.z, border.y + border.w};
    const vec2 shrink = glm::min(rect.size / glm::max(corners, vec2(1e-6f)), vec2(1));
    const std::array<vec2, 4> from{vec2(0), vec2(border.x, border.y), sprite.size - vec2(border.z, border.w),
                                   sprite.size};
    const std::array<vec2, 4> to{rect.min, rect.min + vec2(border.x, border.y) * shrink,
                                 rect.Max() - vec2(border.z, border.w) * shrink, rect.Max()};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const vec2 source{from[column].x, from[row].y};
            const vec2 target{to[column].x, to[row].y};
            Patch{sprite,
                  {source, vec2(from[column + 1].x, from[row + 1].y) - source},
                  {target, vec2(to[column + 1].x, to[row + 1].y) - target}}
                .Add(list, state);
        }
}

void AddTiled(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect) {
    if (sprite.size.x < 1 || sprite.size.y < 1) return;
    for (float y = 0; y < rect.size.y; y += sprite.size.y)
        for (float x = 0; x < rect.size.x; x += sprite.size.x) {
            const vec2 size = glm::min(sprite.size, rect.size - vec2(x, y));
            Patch{sprite, {vec2(0), size}, {rect.min + vec2(x, y), size}}.Add(list, state);
        }
}

void AddFilled(DrawList& list, const DrawState& state, const Sprite& sprite, const Rectangle& rect,
               Image::FillFrom from, float amount) {
    using enum Image::FillFrom;
    if (from == Clock || from == CounterClock)
        return AddSector(list, state, {sprite, Whole(sprite), rect}, amount, from == Clock);

    const int axis = from == Left || from == Right ? 0 : 1;
    vec2 share(1);
    share[axis] = amount;
    vec2 start(0);
    if (from == Right || from == Top) start[axis] = 1 - amount;
    Patch{
        sprite, {sprite.size * start, sprite.size * share}, {rect.min + rect.size * start, rect.size * share}}
        .Add(list, state);
}

}
