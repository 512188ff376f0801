#pragma once
#include <optional>
#include <vector>

#include "engine/maths/Maths.h"

namespace Tessary::HexGame::Tiles {

using engine::ivec3;

/// From a cell to the one beside it.
enum class HexTileNeighborCellType { Undefined, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight };

/// Which cells lie beside each other. x is the column, y the row, which grows upwards; every odd row lies
/// half a cell further right.
namespace HexCellsLogic {

/// Undefined when the two are no neighbours.
HexTileNeighborCellType TryGetNeighborCellType(ivec3 cell, ivec3 anotherCell);
inline bool IsNearbyCell(ivec3 cell, ivec3 anotherCell) {
    return TryGetNeighborCellType(cell, anotherCell) != HexTileNeighborCellType::Undefined;
}
/// Those of the cells that lie around the centre, in their order.
std::vector<ivec3> GetNearbyCells(ivec3 centerCell, const std::vector<ivec3>& cells);
inline bool IsOffsetRow(ivec3 cell) {
    return (cell.y & 1) != 0;
}

}

}
