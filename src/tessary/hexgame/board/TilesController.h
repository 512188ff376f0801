#pragma once
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/board/TileSelector.h"
#include "tessary/hexgame/rules/BoardModel.h"

namespace engine {
class Camera;
class Tilemap;
}

namespace Tessary::HexGame::Tiles {

class EmptyStickyTile;
class EmptyTileBase;
class OccupiedColorTile;
class OccupiedEnemyTileBase;
class SpawnerTile;
class TileData;
class TilemapLoader;
class TilesTargetingVfxController;

/// The board of a level, for everybody who plays on it. It deals hits, puts a free cell where a tile was
/// destroyed, and lets the enemies take their turns. Its rules are in `BoardModel`.
class TilesController : public Component, public TileBoard {
public:
    Event<EmptyStickyTile*> OnStickyTileDamaged;
    /// The new free cell lies there already.
    Event<OccupiedColorTile*> OnColorTileDestroyed;
    /// By a special tile, after the board was built.
    Event<OccupiedColorTile*> OnColorTileCreated;
    Event<SpawnerTile*> OnSpawnerTileDestroyed;

    // --- a level ---------------------------------------------------------------------------------
    /// Once, before the first board.
    void SetReferences(engine::Camera& uiCamera, engine::Camera& sceneCamera);
    void SetTileData(Asset<TileData> newTileData);
    void SetSelectedColorTypes(TileColors colorTypes) { selectedColorTypes = std::move(colorTypes); }
    const TileColors& SelectedColorTypes() const { return selectedColorTypes; }
    /// Below which the hidden puzzle lies; none on a level without one.
    void SetPuzzleCells(std::vector<ivec3> cells) { puzzleCells = std::move(cells); }
    void Clear();

    // --- the tiles -------------------------------------------------------------------------------
    const BoardModel& Model() const { return model; }
    /// All in the order of their creation, or those of one class.
    template <class T = TileBase>
    TileList<T> GetAllTiles() const {
        return TilesOf<T>(model.Tiles());
    }
    engine::Tilemap& Tilemap() const { return *tilemap; }
    Tiles::TilemapLoader& TilemapLoader() const { return *tilemapLoader; }
    Tiles::TileSelector& TileSelector() const { return *tileSelector; }
    Tiles::TilesTargetingVfxController& TilesTargetingVfxController() const;

    vec3 GetCellWorldPosition(ivec3 cell) const override;
    float TilemapRotation() const override;
    Shared::Direction GetDirection(ivec3 startCell, ivec3 endCell, float offset) const override;

    // --- new tiles and old ones ------------------------------------------------------------------
    EmptyTileBase& CreateEmptyTile(ivec3 cell, TileAppearance appearance = {}) override;
    OccupiedColorTile& CreateColorTile(TileColorType color, ivec3 cell,
                                       TileAppearance appearance = {}) override;
    OccupiedColorTile& CreateRandomColorTile(ivec3 cell, TileAppearance appearance = {}) override;
    struct TilesAppearance {
        TileAnimType type = TileAnimType::None;
        float delay = 0;
        /// Each tile takes a time of its own between these.
        float timeMin = 0;
        float timeMax = 0;
        engine::Callback<ivec3> onTileAppeared = {};
        /// After the last one.
        Action onAllTilesAppeared = {};
        bool playSfx = false;
    };
    void CreateRandomColorTiles(const std::vector<ivec3>& cells, const TilesAppearance& appearance);
    void PlaceTileAtSelectedCell(TileBase& tile, ivec3 cell) override;
    void DestroyTile(TileBase& tileToDestroy, float time, float delay) override;
    void Forget(TileBase& tile) override { model.Remove(tile); }
    void HideTile(TileBase& tile) override;
    void ShowTile(TileBase& tile, TileAnimType animType) override;
    /// Before a level begins: `ShowAllTiles` then lets them fall in.
    void HideAllTiles();
    void ShowAllTiles();
    TileBlockBase* TrySpawnTileBlock(TileBase& tile, TileBlockType blockType) override;
    TileColorType GerRandomTileColor() const override;

    // --- hits ------------------------------------------------------------------------------------
    /// Deals the hit that was reserved with `Target(true)` when the move was decided.
    void DamageTile(TileBase& tile);
    void DamageTiles(const TileList<TileBase>& tiles);
    /// The first of these tiles on the cell, if there still is one.
    void DamageTileAtCell(ivec3 cell, const TileList<TileBase>& tiles);

    void SetAsReserved(TileBase& tile) override { model.SetAsReserved(tile); }
    void RemoveReservedTile(TileBase& tile) override { model.RemoveReservedTile(tile); }
    bool IsTileReserved(const TileBase& tile) const { return tile.IsReserved(); }

    /// Greys the free cells on which an animal would find nothing to hit, and brightens the others.
    void UpdateEmptyTilesAnimalPlacement(bool animate);

    // --- the state of the level ------------------------------------------------------------------
    // "Loaded" is what lies on the board now.
    /// How many tiles there are of each colour.
    ColorCount GetLoadedTilesColorCountDictionary() const { return model.GetColorCount(); }
    int GetLoadedCustomTilesCount(CustomCellTileType tileType) const;
    bool HasTileBlocks(TileBlockType blockType) const { return model.HasTileBlocks(blockType); }
    bool HasEnemies() const { return model.HasEnemies(); }
    TileList<TileBase> GetTilesThatCanBeTargeted() const;
    /// Nothing will be left but enemies: the last hits may still be on their way.
    bool WillAllTilesBeDestroyed() const { return model.WillAllTilesBeDestroyed(); }
    bool IsAllPuzzleTilesRevealed() const { return model.IsAllPuzzleTilesRevealed(puzzleCells); }

    /// Only asks, and shows nothing.
    bool TryShowPuzzleMask(ivec3 cell) const override;
    /// Free cells let the puzzle be seen that lies below them.
    void UpdateEmptyTilesPuzzleMasks();
    std::vector<ivec3> GetRevealedPuzzleCells() const;

    // --- enemies ---------------------------------------------------------------------------------
    /// Each enemy that can attack does so, one after the other; then it calls back.
    void TryShowEnemyAttackSequence(Action callback);
    /// The enemy to introduce: the first one of that kind, if the player does not know it yet or with
    /// `alwaysIntroduce`.
    OccupiedEnemyTileBase* CanIntroduceNewMechanics(TileEnemyType enemyType, bool alwaysIntroduce) const;
    void PrepareForTileIntroduction(TileBase& tile);
    /// Calls back at once for what needs no introduction.
    void IntroduceTile(TileBase& tile, Action callback, std::function<bool()> onSkipIntroduction);

    // --- which tiles are meant -------------------------------------------------------------------
    // These only answer. "Select" means to find, under a finger or on a cell (`TileSelector`). A "target" can
    // take a hit (`TileTargets`).
    template <class T = TileBase>
    T* TrySelectTile(vec3 worldPos) const {
        return tileSelector->TrySelectTile<T>(worldPos);
    }
    EmptyTileBase* TrySelectAnimalTile(vec3 worldPos) const {
        return tileSelector->TrySelectAnimalTile(worldPos);
    }
    template <class T = TileBase>
    T* TrySelectTileAtCell(ivec3 cell) const {
        return TileSelector::TrySelectTileAtCell<T>(model.Tiles(), cell);
    }
    template <class T = TileBase>
    T* TryGetTargetTile(ivec3 cell) const {
        return TileSelector::TryGetTargetTile<T>(model.Tiles(), cell);
    }
    template <class T = TileBase>
    TileList<T> GetNearbyTiles(ivec3 cell) const {
        return TileSelector::GetNearbyTiles<T>(model.Tiles(), cell);
    }
    TileList<TileBase> GetAnimalTargetTiles(const EmptyTileBase& animalTile,
                                            std::span<const TileColorType> colors) const;
    TileList<TileBase> GetConnectedTargetTiles(TileBase& selectedTile, TileColorType color) const;
    TileList<TileBase> GetRandomTargetTiles(TileBase* selectedTile, int maxCount) const;
    TileList<TileBase> GetTargetTilesInARow(ivec3 cell) const;
    EmptyTileBase* TryGetRandomEmptyTile(ivec3 cell, TileEnemyType enemyType) const override;
    OccupiedColorTile* TryGetColorTileWithNoBlock(ivec3 cell, TileEnemyType enemyType) const override;
    TileList<EmptyTileBase> GetAvailableEmptyTiles() const override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void OnTileDamaged(TileBase* damagedTile);
    void OnTileDestroyed(TileBase* destroyedTile);
    void KeepTile(TileBase& tile);
    void EnableOrDisableAnimalPlacement(EmptyTileBase& emptyTile, bool animate);
    Routine PlayEnemyAttacks(TileList<OccupiedEnemyTileBase> enemies, Action callback);

    Ref<engine::Tilemap> tilemap;
    /// Least and greatest.
    vec2 xMinMax{-2, 2};
    vec2 yMinMax{-2, 2};
    Ref<Tiles::TilemapLoader> tilemapLoader;
    Ref<Tiles::TileSelector> tileSelector;
    Ref<Tiles::TilesTargetingVfxController> tilesTargetingVfxController;

    BoardModel model;
    Asset<TileData> tileData;
    TileColors selectedColorTypes;
    std::vector<ivec3> puzzleCells;
};

}
