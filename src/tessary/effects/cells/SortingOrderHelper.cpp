#include "tessary/effects/cells/SortingOrderHelper.h"

namespace Tessary {

void SortingOrderHelper::SetMinMaxRows(int min, int max) {
    minRow = min;
    maxRow = max;
}

int SortingOrderHelper::GetOrder(int row, CellSortingOrderType sortingOrderType) {
    const int order = RowOrder(row);
    switch (sortingOrderType) {
        case CellSortingOrderType::Tile:
            return order;
        case CellSortingOrderType::Vfx:
            return order + VFX_SORTING_ORDER_OFFSET;
        case CellSortingOrderType::PuzzleMask:
            return order + PUZZLE_MASK_SORTING_ORDER_OFFSET;
        case CellSortingOrderType::Combo:
            return order + VFX_SORTING_ORDER_OFFSET + 1;
        case CellSortingOrderType::Coin:
            return order + VFX_SORTING_ORDER_OFFSET + 2;
        case CellSortingOrderType::BehindTile:
            return order - CELL_ROW_SORTING_ORDER_OFFSET / 2;
    }
    return order;
}

}
