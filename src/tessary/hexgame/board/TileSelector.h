#pragma once
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/hexgame/rules/TileTargets.h"

namespace engine {
class Camera;
class Tilemap;
}

namespace Tessary::HexGame::Tiles {

class EmptyTileBase;
class OccupiedColorTile;

/// The tiles of one class among some, in their order.
template <class T, class Models>
TileList<T> TilesOf(const Models& models) {
    TileList<T> tiles;
    for (TileModel* model : models)
        if (auto* tile = dynamic_cast<T*>(model)) tiles.push_back(tile);
    return tiles;
}

/// Answers which tiles are meant: by a finger, by an animal, by a booster, by an enemy. It changes none, and
/// every list it returns is new.
class TileSelector : public Component {
public:
    void SetReferences(engine::Camera& newUICamera, engine::Camera& newSceneCamera,
                       engine::Tilemap& newTilemap);

    // --- under a point ---------------------------------------------------------------------------
    /// `worldPos` is where the UI camera sees the finger, or what hangs on it. The nearest comes first.
    template <class T>
    TileList<T> TrySelectAllTiles(vec3 worldPos) const {
        return TilesOf<T>(TilesUnder(worldPos));
    }
    template <class T>
    T* TrySelectTile(vec3 worldPos) const {
        const auto tiles = TrySelectAllTiles<T>(worldPos);
        return tiles.empty() ? nullptr : tiles.front().Get();
    }
    /// The nearest one under the point that accepts an animal.
    EmptyTileBase* TrySelectAnimalTile(vec3 worldPos) const;

    // --- on a cell -------------------------------------------------------------------------------
    template <class T>
    static T* TrySelectTileAtCell(TileModels tiles, ivec3 cell) {
        for (TileModel* model : tiles)
            if (model->Cell() == cell)
                if (auto* tile = dynamic_cast<T*>(model)) return tile;
        return nullptr;
    }
    /// Only when it can still take a hit.
    template <class T>
    static T* TryGetTargetTile(TileModels tiles, ivec3 cell) {
        T* tile = TrySelectTileAtCell<T>(tiles, cell);
        return tile && tile->CanBeTargetedByAny() ? tile : nullptr;
    }
    template <class T>
    static TileList<T> GetNearbyTiles(TileModels tiles, ivec3 cell) {
        return TilesOf<T>(TileTargets::GetNearbyTiles(tiles, cell));
    }

private:
    std::vector<TileModel*> TilesUnder(vec3 worldPos) const;

    Ref<engine::Camera> uiCamera;
    Ref<engine::Camera> sceneCamera;
    Ref<engine::Tilemap> tilemap;
};

}
