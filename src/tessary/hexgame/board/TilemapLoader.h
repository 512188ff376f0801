#pragma once
#include <map>

#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/hexgame/rules/BoardPlan.h"

namespace engine {
class AudioClip;
class Tilemap;
}

namespace Tessary::HexGame::Tiles {

class EmptyTileBase;
class BoardModel;
class GridLayoutData;
class LevelData;
class OccupiedColorTile;
class TileData;

/// Builds the board of a level: from a level, from the shape of one, or at random on the cells that the
/// scene's tilemap was painted with. `BoardPlan` decides what lies where; here it gets its place and its
/// picture.
class TilemapLoader : public Component {
public:
    /// Seconds that a tile takes to appear.
    static constexpr float MIN_TIME = 0.25f;
    static constexpr float MAX_TIME = 0.5f;

    /// `newBoard` is what the tiles will know, `newModel` holds them.
    void Init(TileBoard& newBoard, BoardModel& newModel, engine::Tilemap& newTilemap, vec2 newXMinMax,
              vec2 newYMinMax);
    void SetTileData(Asset<Tiles::TileData> newTileData) { tileData = std::move(newTileData); }
    /// What layouts and random boards hold beside colour tiles.
    const SpecialTileCounts& Counts() const { return counts; }

    // --- a whole board ---------------------------------------------------------------------------
    /// The painted cells. Before each load.
    std::vector<ivec3> OnBeforeLoad();
    /// `onSpawnHiddenObjects` gets the cells that begin covered.
    using CellsCallback = engine::Callback<const std::vector<ivec3>&>;
    void Load(const LevelData& levelData, const TileColors& colorTypes,
              const AnimalDataList& selectedAnimalData, CellsCallback onSpawnHiddenObjects = {});
    void Load(const GridLayoutData& gridLayoutData, const TileColors& colorTypes,
              const AnimalDataList& selectedAnimalData, CellsCallback onSpawnHiddenObjects = {});
    void LoadRandom(const std::vector<ivec3>& cells, const TileColors& colorTypes,
                    const AnimalDataList& selectedAnimalData, CellsCallback onSpawnHiddenObjects = {});
    void ClearTiles();

    void HideAllTiles();
    /// Each tile in the way that is authored here.
    void ShowAllTiles(float delay, float timeMin, float timeMax);

    // --- single tiles ----------------------------------------------------------------------------
    EmptyTileBase& CreateEmptyTile(ivec3 cell, TileAppearance appearance);
    OccupiedColorTile& CreateColorTile(TileColorType color, ivec3 cell, TileAppearance appearance);
    void PlaceTileAtSelectedCell(TileBase& tile, ivec3 cell);
    TileBlockBase* TrySpawnTileBlock(TileBase& tile, TileBlockType blockType);
    void HideTile(TileBase& tile);
    void ShowTile(TileBase& tile, TileAnimType animType, float delay, float timeMin, float timeMax);
    void PlayTileDropSfx(float delay);

    /// Where the tilemap has to lie for these cells to be in the middle of the board.
    vec3 GetFixedTilemapPosition(const std::vector<ivec3>& cells) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    void Build(const BoardPlan& plan, const CellsCallback& onSpawnHiddenObjects);
    TileBase& CreateTile(const TileBase& tilePrefab, ivec3 cell, TileAppearance appearance = {});
    void PlayTileAnimation(TileBase& tile, TileAnimType animType, float time, engine::TweenOptions options);
    SceneObject& Row(int y);

    TileAnimType showTileAnim = TileAnimType::FallIn;
    Asset<engine::AudioClip> tileDropSfx;
    std::vector<Asset<engine::AudioClip>> tileScaleInSfxList;
    float tileScaleInSfxVolume = 1;
    SpecialTileCounts counts;

    Ref<TileBoard> board;
    BoardModel* model = nullptr;
    Ref<engine::Tilemap> tilemap;
    vec3 initTilemapPos{0};
    vec2 xMinMax{0};
    vec2 yMinMax{0};
    Asset<Tiles::TileData> tileData;
    std::optional<std::vector<ivec3>> initCells;
    std::map<int, Ref<SceneObject>> tileRows;
};

}
