#pragma once
#include "engine/objects/authored/DataAsset.h"
#include "tessary/hexgame/rules/BoardPlan.h"
#include "tessary/hexgame/rules/levels/CustomCellTileType.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame::Tiles {

class DoubleDestroyTileBase;
class EmptyTileBase;
class OccupiedColorTile;
class OccupiedEnemyTileBase;
class SpawnerTile;
class TileBase;
class TileBlockBase;

/// The templates from which the board of a room is made.
class TileData : public engine::DataAsset {
public:
    const EmptyTileBase& EmptyTilePrefab() const;
    const std::vector<Ref<EmptyTileBase>>& EmptyTilePrefabs() const { return emptyTilePrefabs; }
    const engine::Color& DisabledEmptyTileColor() const { return disabledEmptyTileColor; }
    float DisabledEmptyTileShadowAlpha() const { return disabledEmptyTileShadowAlpha; }
    const std::vector<Ref<OccupiedColorTile>>& ColorTilePrefabs() const { return colorTilePrefabs; }

    /// These answer nothing for what the room does not have.
    const OccupiedColorTile* GetColorTilePrefab(TileColorType colorType) const;
    const OccupiedEnemyTileBase* GetEnemyTilePrefab(TileEnemyType enemyType) const;
    const TileBlockBase* GetTileBlockPrefab(TileBlockType blockType) const;
    const TileBase* GetCustomTilePrefab(CustomCellTileType tileType) const;

    /// What a board can be planned with, and the template of each planned tile.
    TileCatalogue GetCatalogue() const;
    const TileBase* GetTilePrefab(const PlannedTile& tile) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// The first is the plain one.
    std::vector<Ref<EmptyTileBase>> emptyTilePrefabs;
    engine::Color disabledEmptyTileColor;
    float disabledEmptyTileShadowAlpha = 1;
    std::vector<Ref<OccupiedColorTile>> colorTilePrefabs;
    std::vector<Ref<OccupiedEnemyTileBase>> enemyTilePrefabs;
    std::vector<Ref<TileBlockBase>> tileBlockPrefabs;
    Ref<DoubleDestroyTileBase> doubleDestroyTilePrefab;
    Ref<SpawnerTile> spawnerTilePrefab;
};

}
