#include "tessary/hexgame/board/TilesController.h"

#include <algorithm>

#include "engine/drawing/Tilemap.h"
#include "engine/time/Random.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/hexgame/board/special/EmptyStickyTile.h"
#include "tessary/hexgame/board/special/OccupiedEnemyTileBase.h"
#include "tessary/hexgame/board/special/SpawnerTile.h"
#include "tessary/hexgame/board/TileData.h"
#include "tessary/hexgame/board/TilemapLoader.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/TilesTargetingVfxController.h"
#include "tessary/shared/progress/HexGameData.h"

namespace Tessary::HexGame::Tiles {

using engine::Random;
using Shared::Direction;
using Loader = Tiles::TilemapLoader;

namespace {
const engine::Registered<TilesController> registered{"TilesController"};
}

void TilesController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("tilemap", tilemap);
    field("xMinMax", xMinMax);
    field("yMinMax", yMinMax);
    field("tilemapLoader", tilemapLoader);
    field("tileSelector", tileSelector);
    field("tilesTargetingVfxController", tilesTargetingVfxController);
}

void TilesController::OnWake() {
    SortingOrderHelper::SetMinMaxRows(static_cast<int>(yMinMax.x), static_cast<int>(yMinMax.y));
    TilemapHelper::SetTilemapReference(tilemap);
}

// --- a level -------------------------------------------------------------------------------------

void TilesController::SetReferences(engine::Camera& uiCamera, engine::Camera& sceneCamera) {
    tilemapLoader->Init(*this, model, *tilemap, xMinMax, yMinMax);
    tileSelector->SetReferences(uiCamera, sceneCamera, *tilemap);
    tilesTargetingVfxController->SetReferences(uiCamera, sceneCamera);
}

void TilesController::SetTileData(Asset<TileData> newTileData) {
    tileData = std::move(newTileData);
    tilemapLoader->SetTileData(tileData);
}

void TilesController::Clear() {
    tilemapLoader->ClearTiles();
}

Tiles::TilesTargetingVfxController& TilesController::TilesTargetingVfxController() const {
    return *tilesTargetingVfxController;
}

vec3 TilesController::GetCellWorldPosition(ivec3 cell) const {
    return tilemap->CellToWorld(cell);
}

float TilesController::TilemapRotation() const {
    return TilemapHelper::RotationOf(*tilemap);
}

Direction TilesController::GetDirection(ivec3 startCell, ivec3 endCell, float offset) const {
    const float way = GetCellWorldPosition(endCell).x - GetCellWorldPosition(startCell).x;
    return way > offset ? Direction::Right : way < -offset ? Direction::Left : Direction::Neutral;
}

// --- new tiles and old ones ----------------------------------------------------------------------

EmptyTileBase& TilesController::CreateEmptyTile(ivec3 cell, TileAppearance appearance) {
    EmptyTileBase& tile = tilemapLoader->CreateEmptyTile(cell, std::move(appearance));
    UpdateEmptyTilesAnimalPlacement(true);
    return tile;
}

OccupiedColorTile& TilesController::CreateColorTile(TileColorType color, ivec3 cell,
                                                    TileAppearance appearance) {
    OccupiedColorTile& tile = tilemapLoader->CreateColorTile(color, cell, std::move(appearance));
    OnColorTileCreated(&tile);
    UpdateEmptyTilesAnimalPlacement(true);
    return tile;
}

OccupiedColorTile& TilesController::CreateRandomColorTile(ivec3 cell, TileAppearance appearance) {
    return CreateColorTile(GerRandomTileColor(), cell, std::move(appearance));
}

void TilesController::CreateRandomColorTiles(const std::vector<ivec3>& cells,
                                             const TilesAppearance& appearance) {
    if (appearance.playSfx && appearance.type == TileAnimType::FallIn)
        tilemapLoader->PlayTileDropSfx(appearance.delay);
    const auto tilesLeft = std::make_shared<std::size_t>(cells.size());
    for (const ivec3 cell : cells) {
        const auto appeared = [cell, tilesLeft, onTile = appearance.onTileAppeared,
                               onAll = appearance.onAllTilesAppeared] {
            onTile(cell);
            if (--*tilesLeft == 0) onAll();
        };
        CreateRandomColorTile(cell, {.type = appearance.type,
                                     .delay = appearance.delay,
                                     .time = Random::Float(appearance.timeMin, appearance.timeMax),
                                     .onAppeared = {this, appeared}});
    }
}

void TilesController::PlaceTileAtSelectedCell(TileBase& tile, ivec3 cell) {
    tilemapLoader->PlaceTileAtSelectedCell(tile, cell);
    UpdateEmptyTilesAnimalPlacement(true);
}

void TilesController::DestroyTile(TileBase& tileToDestroy, float time, float delay) {
    if (!std::ranges::count(model.Tiles(), &tileToDestroy)) return;
    // What was to take its place may have been destroyed on its way.
    if (!model.GetCellMate(tileToDestroy)) return KeepTile(tileToDestroy);

    model.Remove(tileToDestroy);
    tileToDestroy.FadeOut(
        time,
        {.delay = delay, .onEnd = {&tileToDestroy, [&tileToDestroy] { tileToDestroy.Object().Destroy(); }}});
}

/// A tile that was to go, but whose cell nobody takes any more.
void TilesController::KeepTile(TileBase& tile) {
    if (tile.IsReserved()) RemoveReservedTile(tile);
    tile.HideEnemyTarget(0.2f);
    tile.SetCell(tile.Cell());
    UpdateEmptyTilesAnimalPlacement(true);
}

void TilesController::HideTile(TileBase& tile) {
    tilemapLoader->HideTile(tile);
}

void TilesController::ShowTile(TileBase& tile, TileAnimType animType) {
    tilemapLoader->ShowTile(tile, animType, 0, Loader::MIN_TIME, Loader::MAX_TIME);
}

void TilesController::HideAllTiles() {
    tilemapLoader->HideAllTiles();
}

void TilesController::ShowAllTiles() {
    tilemapLoader->ShowAllTiles(0, Loader::MIN_TIME, Loader::MAX_TIME);
}

TileBlockBase* TilesController::TrySpawnTileBlock(TileBase& tile, TileBlockType blockType) {
    return tilemapLoader->TrySpawnTileBlock(tile, blockType);
}

TileColorType TilesController::GerRandomTileColor() const {
    return Random::Pick(selectedColorTypes);
}

// --- hits ----------------------------------------------------------------------------------------

void TilesController::DamageTile(TileBase& tile) {
    tile.Damage({this, &TilesController::OnTileDamaged}, {this, &TilesController::OnTileDestroyed});
}

void TilesController::DamageTiles(const TileList<TileBase>& tiles) {
    for (const auto& tile : tiles)
        if (tile) DamageTile(*tile);
}

void TilesController::DamageTileAtCell(ivec3 cell, const TileList<TileBase>& tiles) {
    const auto found =
        std::ranges::find_if(tiles, [&](const auto& tile) { return tile && tile->Cell() == cell; });
    if (found != tiles.end()) DamageTile(**found);
}

void TilesController::OnTileDamaged(TileBase* damagedTile) {
    if (auto* sticky = dynamic_cast<EmptyStickyTile*>(damagedTile)) OnStickyTileDamaged(sticky);
}

void TilesController::OnTileDestroyed(TileBase* destroyedTile) {
    // An enemy on its way to another cell shares its present one with a free tile, which stays.
    if (auto* freeTile = dynamic_cast<TileBase*>(model.GetCellMate(*destroyedTile))) {
        KeepTile(*freeTile);
    } else {
        CreateEmptyTile(destroyedTile->Cell());
    }

    if (auto* colorTile = dynamic_cast<OccupiedColorTile*>(destroyedTile)) {
        OnColorTileDestroyed(colorTile);
    } else if (auto* spawner = dynamic_cast<SpawnerTile*>(destroyedTile)) {
        OnSpawnerTileDestroyed(spawner);
    }
    model.Remove(*destroyedTile);
}

// --- free cells ----------------------------------------------------------------------------------

void TilesController::UpdateEmptyTilesAnimalPlacement(bool animate) {
    for (const auto& tile : GetAllTiles<EmptyTileBase>())
        if (!tile->CanBeTargetedByAny()) EnableOrDisableAnimalPlacement(*tile, animate);
}

void TilesController::EnableOrDisableAnimalPlacement(EmptyTileBase& emptyTile, bool animate) {
    if (emptyTile.HasAnimal()) return;
    if (model.HasTargetNearby(emptyTile.Cell())) {
        emptyTile.EnableAnimalPlacement(animate);
    } else {
        emptyTile.DisableAnimalPlacement(tileData->DisabledEmptyTileColor(),
                                         tileData->DisabledEmptyTileShadowAlpha(), animate);
    }
}

bool TilesController::TryShowPuzzleMask(ivec3 cell) const {
    return std::ranges::count(puzzleCells, cell) > 0;
}

void TilesController::UpdateEmptyTilesPuzzleMasks() {
    for (const auto& tile : GetAllTiles<EmptyTileBase>())
        tile->EnablePuzzleMask(TryShowPuzzleMask(tile->Cell()));
}

std::vector<ivec3> TilesController::GetRevealedPuzzleCells() const {
    std::vector<ivec3> cells;
    for (const auto& tile : GetAllTiles<EmptyTileBase>())
        if (!puzzleCells.empty() && tile->IsPuzzleMaskShown()) cells.push_back(tile->Cell());
    return cells;
}

// --- the state of the level ----------------------------------------------------------------------

int TilesController::GetLoadedCustomTilesCount(CustomCellTileType tileType) const {
    return model.GetCount(TraitsOf(tileType).kind);
}

TileList<TileBase> TilesController::GetTilesThatCanBeTargeted() const {
    TileList<TileBase> tiles = GetAllTiles();
    std::erase_if(tiles, [](const auto& tile) { return !tile->CanBeTargetedByAny(); });
    return tiles;
}

// --- enemies -------------------------------------------------------------------------------------

void TilesController::TryShowEnemyAttackSequence(Action callback) {
    TileList<OccupiedEnemyTileBase> enemies = GetAllTiles<OccupiedEnemyTileBase>();
    if (std::ranges::none_of(enemies, [](const auto& enemy) { return enemy->CanAttack(); }))
        return callback();

    std::ranges::stable_partition(enemies, [](const auto& enemy) { return !enemy->IsBeingDamaged(); });
    Run(PlayEnemyAttacks(std::move(enemies), std::move(callback)));
}

Routine TilesController::PlayEnemyAttacks(TileList<OccupiedEnemyTileBase> enemies, Action callback) {
    for (const auto& enemy : enemies) {
        if (!enemy || !enemy->CanAttack()) continue;
        co_await engine::Until([enemy] { return !enemy || !enemy->IsBeingDamaged(); });

        engine::Answer<> attacked;
        if (enemy && enemy->TryAttack(attacked)) co_await attacked;
    }
    callback();
}

OccupiedEnemyTileBase* TilesController::CanIntroduceNewMechanics(TileEnemyType enemyType,
                                                                 bool alwaysIntroduce) const {
    const bool isKnown = enemyType == TileEnemyType::BitterApple
                             ? Shared::HexGameData::IsBitterAppleMechanicsIntroduced()
                             : Shared::HexGameData::IsAnnoyingAlienMechanicsIntroduced();
    if (isKnown && !alwaysIntroduce) return nullptr;
    for (const auto& enemy : GetAllTiles<OccupiedEnemyTileBase>())
        if (enemy->EnemyType() == enemyType) return enemy.Get();
    return nullptr;
}

void TilesController::PrepareForTileIntroduction(TileBase& tile) {
    if (auto* enemy = dynamic_cast<OccupiedEnemyTileBase*>(&tile)) enemy->PrepareForIntroductionAnimation();
}

void TilesController::IntroduceTile(TileBase& tile, Action callback,
                                    std::function<bool()> onSkipIntroduction) {
    if (auto* enemy = dynamic_cast<OccupiedEnemyTileBase*>(&tile)) {
        enemy->PlayIntroductionAnimation(std::move(callback), std::move(onSkipIntroduction));
    } else {
        callback();
    }
}

// --- which tiles are meant -----------------------------------------------------------------------

TileList<TileBase> TilesController::GetAnimalTargetTiles(const EmptyTileBase& animalTile,
                                                         std::span<const TileColorType> colors) const {
    return TilesOf<TileBase>(TileTargets::GetTargetTiles(model.Tiles(), animalTile.Cell(), colors));
}

TileList<TileBase> TilesController::GetConnectedTargetTiles(TileBase& selectedTile,
                                                            TileColorType color) const {
    return TilesOf<TileBase>(TileTargets::GetConnectedTargetTiles(model.Tiles(), selectedTile, color));
}

TileList<TileBase> TilesController::GetRandomTargetTiles(TileBase* selectedTile, int maxCount) const {
    return TilesOf<TileBase>(TileTargets::GetRandomTargetTiles(model.Tiles(), selectedTile, maxCount));
}

TileList<TileBase> TilesController::GetTargetTilesInARow(ivec3 cell) const {
    return TilesOf<TileBase>(TileTargets::GetTargetTilesInARow(model.Tiles(), cell));
}

EmptyTileBase* TilesController::TryGetRandomEmptyTile(ivec3 cell, TileEnemyType enemyType) const {
    return dynamic_cast<EmptyTileBase*>(TileTargets::TryGetRandomEmptyTile(model.Tiles(), cell, enemyType));
}

OccupiedColorTile* TilesController::TryGetColorTileWithNoBlock(ivec3 cell, TileEnemyType enemyType) const {
    return dynamic_cast<OccupiedColorTile*>(
        TileTargets::TryGetColorTileWithNoBlock(model.Tiles(), cell, enemyType));
}

TileList<EmptyTileBase> TilesController::GetAvailableEmptyTiles() const {
    return TilesOf<EmptyTileBase>(TileTargets::GetAvailableEmptyTiles(model.Tiles()));
}

}
