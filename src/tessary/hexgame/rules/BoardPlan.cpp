#include "tessary/hexgame/rules/BoardPlan.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/time/Random.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/rules/grid/HexCellsLogic.h"
#include "tessary/hexgame/rules/levels/LevelData.h"

namespace Tessary::HexGame::Tiles {

namespace {

constexpr int MAX_NEARBY_TILE_COUNT = 4;

void Append(std::vector<ivec3>& cells, const std::vector<ivec3>& more) {
    cells.insert(cells.end(), more.begin(), more.end());
}

ivec3 TakeRandomCell(std::vector<ivec3>& cells) {
    const int index = engine::Random::Int(0, static_cast<int>(cells.size()));
    const ivec3 cell = cells[index];
    cells.erase(cells.begin() + index);
    return cell;
}

/// So many random cells, taken out of the list; fewer when it has fewer.
std::vector<ivec3> TakeRandomCells(std::vector<ivec3>& cells, int count) {
    std::vector<ivec3> taken;
    while (static_cast<int>(taken.size()) < count && !cells.empty()) taken.push_back(TakeRandomCell(cells));
    return taken;
}

}

TileTraits TraitsOf(CustomCellTileType type) {
    switch (type) {
        case CustomCellTileType::DoubleDestroyTile:
            return {.kind = TileKind::DoubleDestroy, .lives = 2};
        case CustomCellTileType::SpawnerTile:
            return {.kind = TileKind::Spawner, .lives = 1};
    }
    return {};
}

TileTraits TraitsOf(TileColorType color) {
    return {.kind = TileKind::Color, .lives = 1, .color = color};
}

void SpecialTileCounts::Fields(engine::FieldVisitor& field) {
    field("emptyTileCount", emptyTileCount);
    field("enemyCount", enemyCount);
    field("enemyType", enemyType);
    field("tileBlockCount", tileBlockCount);
    field("blockType", blockType);
    field("doubleDestroyTileCount", doubleDestroyTileCount);
    field("spawnerTileCount", spawnerTileCount);
    field("notRandomColorTilePlacement", notRandomColorTilePlacement);
}

BoardPlan::BoardPlan(const TileColors& colorTypes, const AnimalDataList& selectedAnimalData,
                     TileCatalogue catalogue)
    : colorTypes(colorTypes), selectedAnimalData(selectedAnimalData), catalogue(std::move(catalogue)) {}

void BoardPlan::Fill(const LevelData& levelData) {
    Cells emptyCells = levelData.emptyCells;
    Cells occupiedCells = levelData.occupiedCells;
    hiddenCells = levelData.occupiedCells;
    for (const ColorCell& cell : levelData.colorCells) hiddenCells.push_back(cell.cell);
    for (const EnemyCell& cell : levelData.enemyCells) hiddenCells.push_back(cell.cell);
    for (const CustomCell& cell : levelData.customCells) hiddenCells.push_back(cell.cell);

    LayEmpty(emptyCells);
    LoadCellsByColor(emptyCells, occupiedCells);
    LoadCellsRandomByColor(occupiedCells);

    // The level counts on more colours than some players' animals have.
    if (const TileColors sorted = TileColorLogic::GetSortedColorsBasedOnRewardManager(colorTypes);
        !sorted.empty())
        for (const ColorCell& cell : levelData.colorCells)
            LayColor(cell.cell, sorted[cell.colorType % sorted.size()]);
    for (const EnemyCell& cell : levelData.enemyCells) LayEnemy(cell.cell, cell.enemyType);
    for (const CustomCell& cell : levelData.customCells) Lay(cell.cell, TraitsOf(cell.tileType));
    PlaceTileBlocks(levelData.blockedCells);
}

void BoardPlan::Fill(const GridLayoutData& gridLayoutData, const SpecialTileCounts& counts) {
    Cells emptyCells = gridLayoutData.emptyCells;
    Cells occupiedCells = gridLayoutData.occupiedCells;
    hiddenCells = occupiedCells;

    LayEmpty(emptyCells);
    LoadSpecialTiles(occupiedCells, counts);
    LoadCellsByColor(emptyCells, occupiedCells);
    LoadCellsRandomByColor(occupiedCells);
    PlaceTileBlocks(gridLayoutData.blockedCells);
}

void BoardPlan::FillRandom(Cells cells, const SpecialTileCounts& counts) {
    Cells emptyCells = TakeRandomCells(cells, counts.emptyTileCount);
    hiddenCells = cells;

    for (const ivec3 cell : emptyCells) {
        const int variant = engine::Random::Int(0, static_cast<int>(catalogue.emptyTiles.size()));
        Lay(cell, catalogue.emptyTiles[variant], variant);
    }
    LoadSpecialTiles(cells, counts);
    if (counts.notRandomColorTilePlacement) LoadCellsByColor(emptyCells, cells);
    LoadCellsRandomByColor(cells);
    PlaceRandomTileBlocks(counts);
}

int BoardPlan::LoadCellsByColor(Cells& emptyCells, Cells& occupiedCells) {
    if (occupiedCells.empty()) return 0;

    ColorCount kapsLeft = TileColorLogic::GetColorCount(selectedAnimalData, &colorTypes);
    ColorCount tilesLeft = TileColorLogic::GetColorCount(
        TileColorLogic::GetColorTilesByWeight(static_cast<int>(occupiedCells.size()), kapsLeft));
    int groupCount = 0;
    int groupsWithoutKap = 0;
    while (const auto color = TileColorLogic::TryGetMaxColor(tilesLeft)) {
        const int tileCount = tilesLeft[*color];
        const int kapCount = kapsLeft[*color];
        Group group{
            .color = *color, .min = 1, .max = std::min(tileCount - kapCount + 1, MAX_NEARBY_TILE_COUNT)};
        if (kapCount > 0) {
            group.min = std::max(tileCount / kapCount, 1);
            group.leftover = tileCount % kapCount;
        }
        int laid = LoadGroup(emptyCells, occupiedCells, group);
        if (laid > 0) {
            --kapsLeft[*color];
        } else {
            group.min = 1;
            laid = LoadGroup(emptyCells, occupiedCells, group);
            if (laid == 0) break;
            ++groupsWithoutKap;
        }
        tilesLeft[*color] -= laid;
        ++groupCount;
    }
    engine::Log::Info("Loaded tilemap in " + std::to_string(groupCount) +
                      " iterations. Tile count without defined kaps: " + std::to_string(groupsWithoutKap));
    return groupCount;
}

int BoardPlan::LoadGroup(Cells& emptyCells, Cells& occupiedCells, const Group& group) {
    int max = group.max;
    for (std::size_t i = 0; i < emptyCells.size();) {
        const ivec3 centre = emptyCells[i];
        Cells around = HexCellsLogic::GetNearbyCells(centre, occupiedCells);
        const int free = static_cast<int>(around.size());
        // From the first crowded cell on, groups stay smaller, so that others find room beside them.
        if (free >= MAX_NEARBY_TILE_COUNT && group.max >= MAX_NEARBY_TILE_COUNT)
            max = MAX_NEARBY_TILE_COUNT - 1;
        if (free < group.min) {
            if (free == 0) {
                emptyCells.erase(emptyCells.begin() + i);
            } else {
                ++i;
            }
            continue;
        }

        engine::Random::Shuffle(around);
        around.resize(std::min(max >= 1 ? max : group.min + group.leftover, free));
        for (const ivec3 cell : around) {
            LayColor(cell, group.color);
            std::erase(occupiedCells, cell);
        }
        Append(emptyCells, around);
        std::rotate(emptyCells.begin() + i, emptyCells.begin() + i + 1, emptyCells.end());
        return static_cast<int>(around.size());
    }
    return 0;
}

void BoardPlan::LoadCellsRandomByColor(Cells& cells) {
    for (const TileColorType color : TileColorLogic::GetColorTilesByWeight(static_cast<int>(cells.size()),
                                                                           colorTypes, selectedAnimalData))
        LayColor(TakeRandomCell(cells), color);
}

void BoardPlan::LoadSpecialTiles(Cells& cells, const SpecialTileCounts& counts) {
    for (const ivec3 cell : TakeRandomCells(cells, counts.enemyCount)) LayEnemy(cell, counts.enemyType);
    for (const ivec3 cell : TakeRandomCells(cells, counts.doubleDestroyTileCount))
        Lay(cell, TraitsOf(CustomCellTileType::DoubleDestroyTile));
    for (const ivec3 cell : TakeRandomCells(cells, counts.spawnerTileCount))
        Lay(cell, TraitsOf(CustomCellTileType::SpawnerTile));
}

void BoardPlan::Lay(ivec3 cell, const TileTraits& traits, int variant) {
    tiles.push_back({.cell = cell, .traits = traits, .variant = variant});
}

void BoardPlan::LayColor(ivec3 cell, TileColorType color) {
    Lay(cell, TraitsOf(color));
}

void BoardPlan::LayEmpty(const Cells& cells) {
    for (const ivec3 cell : cells) Lay(cell, catalogue.emptyTiles.front());
}

void BoardPlan::LayEnemy(ivec3 cell, TileEnemyType enemyType) {
    const auto& enemies = catalogue.enemyTiles;
    std::vector<int> fitting;
    for (int i = 0; i < static_cast<int>(enemies.size()); ++i)
        if (enemyType == TileEnemyType::Undefined || enemies[i].enemy == enemyType) fitting.push_back(i);
    if (fitting.empty()) {
        engine::Log::Error(
            "The room has no template of an enemy that the level asks for; its cell stays free");
        return LayEmpty({cell});
    }
    const int variant =
        enemyType == TileEnemyType::Undefined ? engine::Random::Pick(fitting) : fitting.front();
    Lay(cell, enemies[variant], variant);
}

void BoardPlan::PlaceTileBlocks(const std::vector<BlockedCell>& blockedCells) {
    for (const BlockedCell& blocked : blockedCells) {
        const auto tile = std::ranges::find(tiles, blocked.cell, &PlannedTile::cell);
        if (tile != tiles.end() && tile->block == TileBlockType::Undefined &&
            tile->traits.CanBeBlocked(blocked.blockType) &&
            std::ranges::count(catalogue.blocks, blocked.blockType) > 0)
            tile->block = blocked.blockType;
    }
}

void BoardPlan::PlaceRandomTileBlocks(const SpecialTileCounts& counts) {
    std::vector<TileBlockType> blocks = catalogue.blocks;
    if (counts.blockType != TileBlockType::Undefined)
        std::erase_if(blocks, [&](TileBlockType block) { return block != counts.blockType; });
    if (blocks.empty()) return;

    std::vector<PlannedTile*> candidates;
    for (PlannedTile& tile : tiles)
        if (tile.traits.CanBeBlocked(counts.blockType)) candidates.push_back(&tile);
    engine::Random::Shuffle(candidates);
    candidates.resize(std::min(candidates.size(), static_cast<std::size_t>(counts.tileBlockCount)));
    for (PlannedTile* tile : candidates) tile->block = engine::Random::Pick(blocks);
}

}
