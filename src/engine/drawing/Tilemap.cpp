#include "engine/drawing/Tilemap.h"

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
/// Rows of hexes reach into each other by a quarter of their height.
constexpr float RowStep = 0.75f;

const Registered<Tilemap> registered{"Tilemap"};
}

void Tilemap::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("cellSize", cellSize);
    field("cells", cells);
}

vec3 Tilemap::CellToWorld(ivec3 cell) const {
    const float shift = (cell.y & 1) ? 0.5f : 0;
    return Object().ToWorld({(static_cast<float>(cell.x) + shift) * cellSize.x, 0,
                             static_cast<float>(cell.y) * RowStep * cellSize.y});
}

bool Tilemap::Has(ivec3 cell) const {
    return cell.z == 0 && std::find(cells.begin(), cells.end(), vec2(ivec2(cell))) != cells.end();
}

Tilemap::CellBounds Tilemap::GetBounds() const {
    if (cells.empty()) return {};
    CellBounds bounds{ivec3(cells.front(), 0), ivec3(cells.front(), 0)};
    for (const vec2& cell : cells)
        bounds = {glm::min(bounds.min, ivec3(cell, 0)), glm::max(bounds.max, ivec3(cell, 0))};
    return bounds;
}

}
