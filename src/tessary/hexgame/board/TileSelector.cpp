#include "tessary/hexgame/board/TileSelector.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Tilemap.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"

namespace Tessary::HexGame::Tiles {

namespace {

const engine::Registered<TileSelector> registered{"TileSelector"};

/// How deep a finger reaches into the scene, and how many things it can touch there.
constexpr float REACH = 100;
constexpr std::size_t MAX_HITS = 10;
}

void TileSelector::SetReferences(engine::Camera& newUICamera, engine::Camera& newSceneCamera,
                                 engine::Tilemap& newTilemap) {
    uiCamera = newUICamera;
    sceneCamera = newSceneCamera;
    tilemap = newTilemap;
}

std::vector<TileModel*> TileSelector::TilesUnder(vec3 worldPos) const {
    const vec2 finger(uiCamera->WorldToScreen(worldPos));
    const auto onBoard = engine::Physics::CastRay(sceneCamera->ScreenToRay(finger), REACH);
    if (!onBoard) return {};

    const vec2 point(*onBoard);
    std::vector<TileBase*> found;
    for (engine::Collider2D* collider : engine::Physics::CollidersAt(point, MAX_HITS))
        if (auto* tile = collider->Object().FindInAncestors<TileBase>()) found.push_back(tile);
    std::ranges::stable_sort(found, {}, [&](const TileBase* tile) {
        return glm::distance(point, vec2(tile->Object().Position()));
    });
    return {found.begin(), found.end()};
}

EmptyTileBase* TileSelector::TrySelectAnimalTile(vec3 worldPos) const {
    for (const auto& tile : TrySelectAllTiles<EmptyTileBase>(worldPos))
        if (tile->CanPlaceAnimal()) return tile.Get();
    return nullptr;
}

}
