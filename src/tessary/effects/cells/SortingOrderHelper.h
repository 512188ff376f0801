#pragma once
#include "engine/maths/Maths.h"

namespace Tessary {

enum class CellSortingOrderType { Tile, Vfx, PuzzleMask, Combo, Coin, BehindTile };

/// The drawing orders of everything on and around the board. Each row has a band of its own, and lower rows
/// lie in front.
class SortingOrderHelper {
public:
    static constexpr int CELL_ROW_SORTING_ORDER_OFFSET = 20;
    static constexpr int VFX_SORTING_ORDER_OFFSET = 10;
    static constexpr int PUZZLE_MASK_SORTING_ORDER_OFFSET = -4;

    static void SetMinMaxRows(int min, int max);

    static int GetOrder(int row, CellSortingOrderType sortingOrderType);
    static int GetOrder(engine::ivec3 cell, CellSortingOrderType sortingOrderType) {
        return GetOrder(cell.y, sortingOrderType);
    }
    /// Behind every row.
    static int GetBackgroundOrder() { return RowOrder(maxRow) - 40; }
    /// Animals at places beside the board.
    static int GetBackgroundPositionOrder() { return RowOrder(maxRow) - 20; }
    /// Confetti: before every row and all that moves there, and behind whoever celebrates.
    static int GetConfettiOrder() { return RowOrder(minRow) + 13; }
    /// The character that collects, in front of every row.
    static int GetRequirementsOrder() { return RowOrder(minRow) + 20; }
    /// What passes over the whole board.
    static int GetUIOrder() { return RowOrder(minRow) + 40; }

private:
    static constexpr int RowOrder(int row) { return -CELL_ROW_SORTING_ORDER_OFFSET * row; }

    static inline int minRow = -2;
    static inline int maxRow = 2;
};

}
