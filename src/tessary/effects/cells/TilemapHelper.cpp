#include "tessary/effects/cells/TilemapHelper.h"

#include "engine/drawing/Tilemap.h"
#include "engine/objects/SceneObject.h"

namespace Tessary {

engine::vec3 TilemapHelper::GetCellWorldPosition(engine::ivec3 cell) {
    return tilemap->CellToWorld(cell);
}

float TilemapHelper::RotationOf(const engine::Tilemap& board) {
    return engine::ToAngles(board.Object().Parent()->Rotation()).x;
}

}
