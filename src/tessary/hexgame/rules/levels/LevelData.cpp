#include "tessary/hexgame/rules/levels/LevelData.h"

#include <algorithm>
#include <set>

#include "tessary/hexgame/rules/levels/AuthoredCells.h"

namespace Tessary::HexGame::Tiles {

namespace {

const engine::RegisteredData<LevelData> registeredLevel{"LevelData"};
const engine::RegisteredData<GridLayoutData> registeredLayout{"GridLayoutData"};

}

void ColorCell::Fields(engine::FieldVisitor& field) {
    VisitCell(field, "cell", cell);
    field("colorType", colorType);
}

void EnemyCell::Fields(engine::FieldVisitor& field) {
    VisitCell(field, "cell", cell);
    field("enemyType", enemyType);
}

void BlockedCell::Fields(engine::FieldVisitor& field) {
    VisitCell(field, "cell", cell);
    field("blockType", blockType);
}

void CustomCell::Fields(engine::FieldVisitor& field) {
    VisitCell(field, "cell", cell);
    field("tileType", tileType);
}

std::optional<int> LevelData::TryGetColorsCount(int preferredColorCount) const {
    std::set<int> fixed;
    for (const ColorCell& cell : colorCells) fixed.insert(cell.colorType);
    const int others = std::min(preferredColorCount, static_cast<int>(occupiedCells.size()));
    const int count = std::max(static_cast<int>(fixed.size()), others);
    return count > 0 ? std::optional(count) : std::nullopt;
}

void LevelData::Fields(engine::FieldVisitor& field) {
    VisitCells(field, "emptyCells", emptyCells);
    VisitCells(field, "occupiedCells", occupiedCells);
    field("colorCells", colorCells);
    field("enemyCells", enemyCells);
    field("blockedCells", blockedCells);
    field("customCells", customCells);
    field("tutorialType", tutorialType);
    field("refreshCount", refreshCount);
    field("randomBoosterCount", randomBoosterCount);
    field("boostersCount", boostersCount);
    field("requirementsType", requirementsType);
}

void GridLayoutData::Fields(engine::FieldVisitor& field) {
    VisitCells(field, "emptyCells", emptyCells);
    VisitCells(field, "occupiedCells", occupiedCells);
    field("blockedCells", blockedCells);
}

}
