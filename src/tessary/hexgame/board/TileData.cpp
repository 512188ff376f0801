#include "tessary/hexgame/board/TileData.h"

#include <algorithm>

#include "tessary/hexgame/board/special/DoubleDestroyTileBase.h"
#include "tessary/hexgame/board/special/OccupiedEnemyTileBase.h"
#include "tessary/hexgame/board/special/SpawnerTile.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/tiles/TileBlockBase.h"

namespace Tessary::HexGame::Tiles {

namespace {

const engine::RegisteredData<TileData> registered{"TileData"};

template <class T, class Test>
const T* FindPrefab(const std::vector<Ref<T>>& prefabs, Test test) {
    const auto found = std::ranges::find_if(prefabs, [&](const Ref<T>& prefab) { return test(*prefab); });
    return found == prefabs.end() ? nullptr : found->Get();
}

}

void TileData::Fields(engine::FieldVisitor& field) {
    field("emptyTilePrefabs", emptyTilePrefabs);
    field("disabledEmptyTileColor", disabledEmptyTileColor);
    field("disabledEmptyTileShadowAlpha", disabledEmptyTileShadowAlpha);
    field("colorTilePrefabs", colorTilePrefabs);
    field("enemyTilePrefabs", enemyTilePrefabs);
    field("tileBlockPrefabs", tileBlockPrefabs);
    field("doubleDestroyTilePrefab", doubleDestroyTilePrefab);
    field("spawnerTilePrefab", spawnerTilePrefab);
}

const EmptyTileBase& TileData::EmptyTilePrefab() const {
    return *emptyTilePrefabs.front();
}

const OccupiedColorTile* TileData::GetColorTilePrefab(TileColorType colorType) const {
    return FindPrefab(colorTilePrefabs, [&](const auto& tile) { return tile.ColorType() == colorType; });
}

const OccupiedEnemyTileBase* TileData::GetEnemyTilePrefab(TileEnemyType enemyType) const {
    return FindPrefab(enemyTilePrefabs, [&](const auto& tile) { return tile.EnemyType() == enemyType; });
}

const TileBlockBase* TileData::GetTileBlockPrefab(TileBlockType blockType) const {
    return FindPrefab(tileBlockPrefabs,
                      [&](const auto& block) { return block.TileBlockType() == blockType; });
}

const TileBase* TileData::GetCustomTilePrefab(CustomCellTileType tileType) const {
    return GetTilePrefab({.traits = TraitsOf(tileType)});
}

TileCatalogue TileData::GetCatalogue() const {
    TileCatalogue catalogue;
    catalogue.emptyTiles.clear();
    for (const auto& tile : emptyTilePrefabs) catalogue.emptyTiles.push_back(tile->InitTraits());
    for (const auto& tile : enemyTilePrefabs) catalogue.enemyTiles.push_back(tile->InitTraits());
    for (const auto& block : tileBlockPrefabs) catalogue.blocks.push_back(block->TileBlockType());
    return catalogue;
}

const TileBase* TileData::GetTilePrefab(const PlannedTile& tile) const {
    switch (tile.traits.kind) {
        case TileKind::Empty:
        case TileKind::Sticky:
            return emptyTilePrefabs[tile.variant].Get();
        case TileKind::Color:
            return GetColorTilePrefab(tile.traits.color);
        case TileKind::Enemy:
            return enemyTilePrefabs[tile.variant].Get();
        case TileKind::DoubleDestroy:
            return doubleDestroyTilePrefab.Get();
        case TileKind::Spawner:
            return spawnerTilePrefab.Get();
    }
    return nullptr;
}

}
