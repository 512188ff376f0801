#pragma once
#include "engine/events/Ref.h"
#include "engine/maths/Maths.h"

namespace engine {
class Tilemap;
}

namespace Tessary {

/// Where the cells of the present board lie in the world, and how far it is tilted.
class TilemapHelper {
public:
    static void SetTilemapReference(engine::Ref<engine::Tilemap> newTilemap) { tilemap = newTilemap; }

    static engine::vec3 GetCellWorldPosition(engine::ivec3 cell);
    /// Degrees about x, from 0 to 360.
    static float TilemapRotation() { return RotationOf(*tilemap); }
    /// Of what lies on the board like a tile.
    static float ObjectTilemapRotation() { return TilemapRotation() + 90; }

    static float RotationOf(const engine::Tilemap& board);

private:
    static inline engine::Ref<engine::Tilemap> tilemap;
};

}
