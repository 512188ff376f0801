#include "tessary/hexgame/board/TilemapLoader.h"

#include <algorithm>

#include "engine/drawing/Tilemap.h"
#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/tiles/TileBlockBase.h"
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/board/TileSelector.h"
#include "tessary/hexgame/rules/BoardModel.h"
#include "tessary/hexgame/rules/levels/LevelData.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::HexGame::Tiles {

using Shared::AudioController;

namespace {

const engine::Registered<TilemapLoader> registered{"TilemapLoader"};

constexpr float FALL_HEIGHT = 7;

/// How many cells to go, in halves, until the values lie in the middle of a range. The middle cell counts
/// always.
float GetOffset(vec2 range, const std::vector<int>& values) {
    int low = 0;
    int high = 0;
    for (const int value : values) {
        low = std::min(low, value);
        high = std::max(high, value);
    }
    return (range.x + range.y - static_cast<float>(high + low)) * 0.5f;
}

std::string TileName(ivec3 cell) {
    return "Tile " + std::to_string(cell.x) + " " + std::to_string(cell.y);
}

}

void TilemapLoader::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("showTileAnim", showTileAnim);
    field("tileDropSfx", tileDropSfx);
    field("tileScaleInSfxList", tileScaleInSfxList);
    field("tileScaleInSfxVolume", tileScaleInSfxVolume);
    counts.Fields(field);
}

void TilemapLoader::Init(TileBoard& newBoard, BoardModel& newModel, engine::Tilemap& newTilemap,
                         vec2 newXMinMax, vec2 newYMinMax) {
    board = newBoard;
    model = &newModel;
    tilemap = newTilemap;
    initTilemapPos = tilemap->Object().Position();
    xMinMax = newXMinMax;
    yMinMax = newYMinMax;
}

// --- a whole board -------------------------------------------------------------------------------

std::vector<ivec3> TilemapLoader::OnBeforeLoad() {
    if (!initCells) {
        initCells.emplace();
        const auto bounds = tilemap->GetBounds();
        for (int y = bounds.min.y; y <= bounds.max.y; ++y)
            for (int x = bounds.min.x; x <= bounds.max.x; ++x)
                if (tilemap->Has({x, y, 0})) initCells->emplace_back(x, y, 0);
        tilemap->Clear();
    }
    return *initCells;
}

void TilemapLoader::Load(const LevelData& levelData, const TileColors& colorTypes,
                         const AnimalDataList& selectedAnimalData, CellsCallback onSpawnHiddenObjects) {
    BoardPlan plan(colorTypes, selectedAnimalData, tileData->GetCatalogue());
    plan.Fill(levelData);
    Build(plan, onSpawnHiddenObjects);
}

void TilemapLoader::Load(const GridLayoutData& gridLayoutData, const TileColors& colorTypes,
                         const AnimalDataList& selectedAnimalData, CellsCallback onSpawnHiddenObjects) {
    BoardPlan plan(colorTypes, selectedAnimalData, tileData->GetCatalogue());
    plan.Fill(gridLayoutData, counts);
    Build(plan, onSpawnHiddenObjects);
}

void TilemapLoader::LoadRandom(const std::vector<ivec3>& cells, const TileColors& colorTypes,
                               const AnimalDataList& selectedAnimalData, CellsCallback onSpawnHiddenObjects) {
    BoardPlan plan(colorTypes, selectedAnimalData, tileData->GetCatalogue());
    plan.FillRandom(cells, counts);
    Build(plan, onSpawnHiddenObjects);
}

void TilemapLoader::Build(const BoardPlan& plan, const CellsCallback& onSpawnHiddenObjects) {
    std::vector<ivec3> cells;
    for (const PlannedTile& tile : plan.Tiles()) cells.push_back(tile.cell);
    tilemap->Object().SetPosition(GetFixedTilemapPosition(cells));
    onSpawnHiddenObjects(plan.HiddenCells());

    for (const PlannedTile& planned : plan.Tiles()) {
        const TileBase* prefab = tileData->GetTilePrefab(planned);
        if (!prefab) {
            engine::Log::Error("The room has no template for a tile of the level");
            prefab = &tileData->EmptyTilePrefab();
        }
        TileBase& tile = CreateTile(*prefab, planned.cell);
        if (planned.block != TileBlockType::Undefined) TrySpawnTileBlock(tile, planned.block);
    }
}

vec3 TilemapLoader::GetFixedTilemapPosition(const std::vector<ivec3>& cells) const {
    std::vector<int> columns;
    std::vector<int> rows;
    for (const ivec3 cell : cells) {
        if (cell.y == 0) columns.push_back(cell.x);
        rows.push_back(cell.y);
    }
    const vec3 middle = tilemap->CellToWorld(ivec3(0));
    const float width = tilemap->CellToWorld({1, 0, 0}).x - middle.x;
    // Straight up the board: an odd row lies half a cell to the side.
    const vec3 row = (tilemap->CellToWorld({0, 2, 0}) - middle) * 0.5f;
    return initTilemapPos + vec3(GetOffset(xMinMax, columns) * width, 0, 0) + GetOffset(yMinMax, rows) * row;
}

void TilemapLoader::ClearTiles() {
    for (const auto& tile : TilesOf<TileBase>(model->Tiles())) tile->DestroyTile();
    for (const auto& [y, row] : tileRows)
        if (row) row->DestroyNow();
    tileRows.clear();
}

void TilemapLoader::HideAllTiles() {
    for (const auto& tile : TilesOf<TileBase>(model->Tiles())) HideTile(*tile);
}

void TilemapLoader::ShowAllTiles(float delay, float timeMin, float timeMax) {
    if (showTileAnim == TileAnimType::FallIn) PlayTileDropSfx(delay);
    for (const auto& tile : TilesOf<TileBase>(model->Tiles()))
        ShowTile(*tile, showTileAnim, delay, timeMin, timeMax);
}

// --- single tiles --------------------------------------------------------------------------------

SceneObject& TilemapLoader::Row(int y) {
    Ref<SceneObject>& row = tileRows[y];
    if (!row) {
        row = SceneObject::Create("Tile Row " + std::to_string(y));
        row->SetPosition(tilemap->CellToWorld({0, y, 0}));
        row->SetParent(&tilemap->Object());
        // What lies on it is as large as the board makes it.
        row->SetLocalScale(1);
    }
    return *row;
}

TileBase& TilemapLoader::CreateTile(const TileBase& tilePrefab, ivec3 cell, TileAppearance appearance) {
    TileBase& tile = engine::Instantiate(tilePrefab, &Row(cell.y), {.position = tilemap->CellToWorld(cell)});
    tile.Object().name = TileName(cell);
    tile.Init(*board, cell);
    model->Add(tile);
    PlayTileAnimation(tile, appearance.type, appearance.time,
                      {.delay = appearance.delay, .onEnd = std::move(appearance.onAppeared)});
    return tile;
}

EmptyTileBase& TilemapLoader::CreateEmptyTile(ivec3 cell, TileAppearance appearance) {
    return static_cast<EmptyTileBase&>(CreateTile(tileData->EmptyTilePrefab(), cell, std::move(appearance)));
}

OccupiedColorTile& TilemapLoader::CreateColorTile(TileColorType color, ivec3 cell,
                                                  TileAppearance appearance) {
    const OccupiedColorTile* prefab = tileData->GetColorTilePrefab(color);
    if (!prefab) throw engine::MissingReference("OccupiedColorTile");
    return static_cast<OccupiedColorTile&>(CreateTile(*prefab, cell, std::move(appearance)));
}

void TilemapLoader::PlaceTileAtSelectedCell(TileBase& tile, ivec3 cell) {
    tile.Object().SetParent(&Row(cell.y));
    tile.Object().SetPosition(tilemap->CellToWorld(cell));
    tile.Object().name = TileName(cell);
    tile.SetCell(cell);
}

TileBlockBase* TilemapLoader::TrySpawnTileBlock(TileBase& tile, TileBlockType blockType) {
    const TileBlockBase* prefab = tileData->GetTileBlockPrefab(blockType);
    return prefab && tile.CanBeBlocked(blockType) ? &tile.SpawnTileBlock(*prefab) : nullptr;
}

void TilemapLoader::HideTile(TileBase& tile) {
    tile.Object().SetActive(false);
}

void TilemapLoader::ShowTile(TileBase& tile, TileAnimType animType, float delay, float timeMin,
                             float timeMax) {
    PlayTileAnimation(tile, animType, engine::Random::Float(timeMin, timeMax),
                      {.delay = delay, .onStart = {&tile, [&tile] { tile.Object().SetActive(true); }}});
}

void TilemapLoader::PlayTileAnimation(TileBase& tile, TileAnimType animType, float time,
                                      engine::TweenOptions options) {
    switch (animType) {
        case TileAnimType::None:
            break;
        case TileAnimType::FallIn: {
            const vec3 place = tile.Object().Position();
            tile.FallIn(place + vec3(0, FALL_HEIGHT, 0), place, time, std::move(options));
            break;
        }
        case TileAnimType::FadeIn:
            tile.FadeIn(time, std::move(options));
            break;
        case TileAnimType::ScaleIn: {
            const auto start = [this, &tile, onStart = std::move(options.onStart)] {
                onStart();
                AudioController::PlayRandomSoundOnObject(tileScaleInSfxList, &tile.Object(),
                                                         {.spatial = true, .volume = tileScaleInSfxVolume});
            };
            options.onStart = {&tile, start};
            tile.ScaleIn(time, std::move(options));
            break;
        }
    }
}

void TilemapLoader::PlayTileDropSfx(float delay) {
    if (!tileDropSfx) return;
    const auto play = [this] { AudioController::PlayOnce(tileDropSfx); };
    if (delay > 0) {
        engine::After(this, delay, play);
    } else {
        play();
    }
}

}
