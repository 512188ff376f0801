#pragma once
#include <optional>
#include <vector>

#include "engine/objects/authored/DataAsset.h"
#include "tessary/hexgame/rules/levels/CustomCellTileType.h"
#include "tessary/hexgame/rules/RequirementsType.h"
#include "tessary/hexgame/rules/TileBlockType.h"
#include "tessary/hexgame/rules/TileEnemyType.h"
#include "tessary/hexgame/rules/TutorialType.h"
#include "tessary/shared/world/BoosterType.h"

namespace Tessary::HexGame::Tiles {

using engine::ivec3;

struct ColorCell {
    ivec3 cell{0};
    /// A place in the level's colours, which every player has in an order of their own.
    int colorType = 0;

    void Fields(engine::FieldVisitor& field);
};

struct EnemyCell {
    ivec3 cell{0};
    TileEnemyType enemyType = TileEnemyType::Undefined;

    void Fields(engine::FieldVisitor& field);
};

/// A block on whatever lies there.
struct BlockedCell {
    ivec3 cell{0};
    TileBlockType blockType = TileBlockType::Undefined;

    void Fields(engine::FieldVisitor& field);
};

struct CustomCell {
    ivec3 cell{0};
    CustomCellTileType tileType = CustomCellTileType::DoubleDestroyTile;

    void Fields(engine::FieldVisitor& field);
};

/// A level made by hand.
class LevelData : public engine::DataAsset {
public:
    std::vector<ivec3> emptyCells;
    /// Their colours are chosen for the player's animals.
    std::vector<ivec3> occupiedCells;
    std::vector<ColorCell> colorCells;
    std::vector<EnemyCell> enemyCells;
    std::vector<BlockedCell> blockedCells;
    std::vector<CustomCell> customCells;
    TutorialType tutorialType = TutorialType::None;
    /// What the level grants.
    int refreshCount = 0;
    int randomBoosterCount = 0;
    std::vector<BoosterCount> boostersCount;
    RequirementsType requirementsType = RequirementsType::Default;

    /// How many colours the level needs: its fixed ones, and up to the preferred number if other tiles can
    /// take them. Nothing when it has no colour tiles at all.
    std::optional<int> TryGetColorsCount(int preferredColorCount) const;

    void Fields(engine::FieldVisitor& field) override;
};

/// Only the shape of a board. Colours and special tiles are chosen when it is played.
class GridLayoutData : public engine::DataAsset {
public:
    std::vector<ivec3> emptyCells;
    std::vector<ivec3> occupiedCells;
    std::vector<BlockedCell> blockedCells;

    void Fields(engine::FieldVisitor& field) override;
};

}
