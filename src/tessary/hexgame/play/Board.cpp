#include "tessary/hexgame/play/Board.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Tilemap.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/time/Random.h"

namespace Tessary::HexGame {

namespace {

const engine::Registered<Board> registered{"Board"};

/// Rows further down lie before those behind them.
constexpr int OrdersInARow = 20;

}

void Board::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("tilemap", tilemap);
    field("tile", tile);
    field("colors", colors);
}

void Board::OnWake() {
    const auto bounds = tilemap->GetBounds();
    std::size_t laid = 0;
    for (int y = bounds.min.y; y <= bounds.max.y; ++y)
        for (int x = bounds.min.x; x <= bounds.max.x; ++x)
            if (tilemap->Has({x, y, 0})) Lay({x, y, 0}, colors[laid++ % colors.size()]);
}

void Board::Lay(engine::ivec3 cell, const engine::Color& color) {
    SceneObject& laid = engine::Instantiate(*tile, &Object(), {.position = tilemap->CellToWorld(cell)});
    laid.name = "Tile " + std::to_string(cell.x) + " " + std::to_string(cell.y);
    laid.Get<engine::SortingGroup>().order = -OrdersInARow * cell.y;
    laid.Child("Body")->Get<engine::SpriteRenderer>().SetColor(color);
    // Not all blink at once.
    laid.FindInChildren<engine::Animator>()->Play("Awake", 0, engine::Random::Share());
}

SceneObject* Board::TileAt(vec2 screenPoint) const {
    const auto onBoard = engine::Physics::CastRay(engine::Camera::Main()->ScreenToRay(screenPoint));
    if (!onBoard) return nullptr;
    const auto colliders = engine::Physics::CollidersAt(vec2(*onBoard), 1);
    return colliders.empty() ? nullptr : &colliders.front()->Object();
}

}
