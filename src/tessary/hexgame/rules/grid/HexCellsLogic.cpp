#include "tessary/hexgame/rules/grid/HexCellsLogic.h"

#include <cstdlib>

namespace Tessary::HexGame::Tiles::HexCellsLogic {

HexTileNeighborCellType TryGetNeighborCellType(ivec3 cell, ivec3 anotherCell) {
    using enum HexTileNeighborCellType;
    const int dx = anotherCell.x - cell.x;
    const int dy = anotherCell.y - cell.y;
    if (dy == 0) return dx == -1 ? Left : dx == 1 ? Right : Undefined;
    if (std::abs(dy) != 1) return Undefined;

    const int left = IsOffsetRow(cell) ? 0 : -1;
    if (dx == left) return dy > 0 ? TopLeft : BottomLeft;
    if (dx == left + 1) return dy > 0 ? TopRight : BottomRight;
    return Undefined;
}

std::vector<ivec3> GetNearbyCells(ivec3 centerCell, const std::vector<ivec3>& cells) {
    std::vector<ivec3> nearby;
    for (const ivec3 cell : cells)
        if (IsNearbyCell(centerCell, cell)) nearby.push_back(cell);
    return nearby;
}

}
