// What follows from a kap or a booster on the board, until the child's next move.
#include "engine/drawing/Tilemap.h"
#include "engine/time/Random.h"
#include "tessary/hexgame/animals/Animal.h"
#include "tessary/hexgame/animals/HexGameAnimalController.h"
#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/board/special/EmptyStickyTile.h"
#include "tessary/hexgame/board/special/SpawnerTile.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/boosters/BoosterBase.h"
#include "tessary/hexgame/boosters/BoosterVfxSet.h"
#include "tessary/hexgame/camera/HexGameCameraController.h"
#include "tessary/hexgame/combo/ComboController.h"
#include "tessary/hexgame/goals/RequirementPuzzle.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/goals/RequirementsControllerBase.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/WorldKap.h"
#include "tessary/hexgame/level/HexGameController.h"
#include "tessary/hexgame/puzzle/PuzzlePiece.h"
#include "tessary/hexgame/puzzle/PuzzlePieceHitParticle.h"
#include "tessary/hexgame/puzzle/PuzzlePiecesSpawner.h"

using Tessary::HexGame::Tiles::TileBase;

namespace Tessary::HexGame {

namespace {

constexpr float ANIMAL_APPEAR_TIME = 0.15f;
constexpr float COMBO_DELAY = 0.15f;
constexpr float ANIMAL_JUMP_HEIGHT = 1;
constexpr float ANIMAL_JUMP_TIME = 0.5f;
/// Longer than anything that is collected still needs to be counted.
constexpr float LAST_GOAL_PATIENCE = 3;

}

// --- an animal -----------------------------------------------------------------------------------

void HexGameController::SpawnAnimal(Kap* kap, Tiles::EmptyTileBase* animalTile, TileList targetTiles) {
    Animal& animal = animalController->InstantiateAnimal(kap->Animal(), animalTile->Cell(),
                                                         animalTile->Object().Position());
    animal.Object().SetParent(animalTile->Object().Parent());
    const vec3 size = animal.Object().LocalScale();
    animal.Object().SetLocalScale({0, 0, 1});
    animalTile->PlaceAnimal(animal);

    const LevelMoves::Move move = BeginMove(targetTiles);
    const Action place{
        this, &HexGameController::PlaceAnimal, Ref(animal), size, Ref(*animalTile), std::move(targetTiles),
        move};
    uiController->GetWorldKap().SetData(
        [ui = uiController](vec3 at, float z) { return ui->ConvertPositionUIToGameplay(at, z); }, *kap,
        animalTile->Cell(), place, {cameraController.Get(), &HexGameCameraController::SetHitBottomShake});
}

void HexGameController::PlaceAnimal(Ref<Animal> animal, vec3 size, Ref<Tiles::EmptyTileBase> tile,
                                    TileList targetTiles, LevelMoves::Move move) {
    // Another level lies there, if the kap flew while this one was left.
    if (!moves.IsCurrent(move)) return;

    tile->ShowAnimalSelection(false);
    animal->AppearAndDamageTargetTiles(*tile, targetTiles, *tilesController,
                                       {this, &HexGameController::OnAllTilesTargeted, animal, tile, move});
    engine::Tween::Scale(animal->Object(), size, ANIMAL_APPEAR_TIME);
    comboController->TrySpawnCombo(tile->Cell(), static_cast<int>(targetTiles.size()), COMBO_DELAY);
    // Not by what the animal tells: it may have to make room for another one before it is done.
    Run(WaitUntilAllTilesAreDamaged(std::move(targetTiles), move));
}

void HexGameController::OnAllTilesTargeted(Ref<Animal> animal, Ref<Tiles::EmptyTileBase> tile,
                                           LevelMoves::Move move) {
    // A hit on a sticky cell may have freed the animal already.
    if (!moves.IsCurrent(move) || tile->AnimalData() != animal->AnimalData()) return;
    if (!tile->CanRemoveAnimal()) animal->PlayStuckAnimation();
    TryRemoveAnimalFromTile(*tile);
}

bool HexGameController::TryRemoveAnimalFromTile(Tiles::EmptyTileBase& animalTile) {
    AnimalPosition* place = backgroundObject->GetFreeAnimalPosition();
    if (!animalTile.HasAnimal() || !animalTile.CanRemoveAnimal()) return false;

    auto& animal = dynamic_cast<Animal&>(*animalTile.RemoveAnimal());
    tilesController->UpdateEmptyTilesAnimalPlacement(true);
    animal.Object().SetParent(&tilesController->Tilemap().Object());
    if (place) place->Occupy(animal);
    animal.JumpTo(place, {}, ANIMAL_JUMP_HEIGHT, ANIMAL_JUMP_TIME);
    return true;
}

void HexGameController::TryRemoveAnimal(Tiles::EmptyStickyTile* stickyTile) {
    TryRemoveAnimalFromTile(*stickyTile);
}

// --- a booster -----------------------------------------------------------------------------------

void HexGameController::SpawnBooster(BoosterBase* booster, BoosterVfxSet* vfx, TileBase* selectedTile,
                                     TileList targetTiles) {
    const LevelMoves::Move move = BeginMove(targetTiles);
    comboController->TrySpawnCombo(selectedTile->Cell(), static_cast<int>(targetTiles.size()), 0);
    if (!vfx) {
        tilesController->DamageTiles(targetTiles);
        Run(WaitUntilAllTilesAreDamaged(std::move(targetTiles), move));
        return;
    }

    vfx->Object().SetPosition(selectedTile->Object().Position());
    vfx->SetCenterCell(selectedTile->Cell());
    vfx->PlayTargetingVfx(
        booster->GetColorTypes(), CellsOf(targetTiles),
        {tilesController.Get(),
         [this, targetTiles](engine::ivec3 cell) { tilesController->DamageTileAtCell(cell, targetTiles); }},
        {this, [this, targetTiles, move] { Run(WaitUntilAllTilesAreDamaged(targetTiles, move)); }}, 0);
}

// --- a combo -------------------------------------------------------------------------------------

void HexGameController::TryDamageRandomTile(int tileCount, vec3 position) {
    TileList tiles = tilesController->GetTilesThatCanBeTargeted();
    engine::Random::Shuffle(tiles);
    tiles.resize(std::min(tiles.size(), static_cast<std::size_t>(tileCount)));
    if (tiles.empty() || moves.IsLevelOver()) return;

    const LevelMoves::Move move = moves.BeginMove();
    for (const auto& tile : tiles) {
        tile->SelectTileByUI(true);
        tile->Target(true);
    }
    const auto hit = [this, tiles](engine::ivec3 cell) {
        for (const auto& tile : tiles)
            if (tile && tile->Cell() == cell) tile->SelectTileByUI(false);
        tilesController->DamageTileAtCell(cell, tiles);
    };
    const auto onAllHit = [this, tiles, move] {
        if (!IsLevelCompleted())
            uiController->RemoveUnnecessaryKaps(tilesController->GetTilesThatCanBeTargeted());
        Run(WaitUntilAllTilesAreDamaged(tiles, move));
    };
    comboController->TargetTiles(position, CellsOf(tiles), {this, hit}, {this, onAllHit});
}

void HexGameController::SpawnCoinsFromCombo(CoinsSpawnSettings settings) {
    coinsSpawner->SpawnCoins(settings);
    comboCoinsCount += settings.count;
}

// --- every move ----------------------------------------------------------------------------------

LevelMoves::Move HexGameController::BeginMove(const TileList& targetTiles) {
    for (const auto& tile : targetTiles) {
        tile->Target(true);
        tile->ClearUISelection();
    }
    const LevelMoves::Move move = moves.BeginMove();
    OnBeforeDamageAllCells(static_cast<int>(targetTiles.size()));
    return move;
}

void HexGameController::OnBeforeDamageAllCells(int comboTargetTilesCount) {
    comboController->TryPrepareForComboSpawn(comboTargetTilesCount);
    tilesController->UpdateEmptyTilesAnimalPlacement(true);
    const bool isCompleted = IsLevelCompleted();
    if (!isCompleted) uiController->RemoveUnnecessaryKaps(tilesController->GetTilesThatCanBeTargeted());
    // Otherwise the child may go on at once.
    if (isCompleted || tilesController->HasEnemies() || comboController->TryDamageTiles())
        uiController->DisableUI();
}

Routine HexGameController::WaitUntilAllTilesAreDamaged(TileList targetTiles, LevelMoves::Move move) {
    const auto isDone = [this, targetTiles] {
        const auto isSettled = [](const Ref<TileBase>& tile) {
            return !tile || (!tile->IsTargeted() && !tile->IsBeingDamaged());
        };
        return std::ranges::all_of(targetTiles, isSettled) && !animalController->IsAnyDoingDamage() &&
               !comboController->IsTargeting() && !tilesController->Model().IsAwaitingTiles();
    };
    co_await engine::Until(isDone);
    OnAllCellsDamaged(move);
}

void HexGameController::OnAllCellsDamaged(LevelMoves::Move move) {
    const bool isLast = moves.EndMove(move);
    if (!moves.IsGoing(move)) return;
    if (IsPuzzleLevel()) CollectPuzzlePieces();
    if (!isLast) return;

    if (IsPuzzleLevel() && IsLevelCompleted()) return CheckIfLevelCompleted();
    // The enemies' answer is a move of its own.
    const auto goOn = [this, answer = moves.BeginMove()] {
        if (moves.EndMove(answer)) CheckIfLevelCompleted();
    };
    tilesController->TryShowEnemyAttackSequence({this, goOn});
}

void HexGameController::CollectPuzzlePieces() {
    const auto cells = tilesController->GetRevealedPuzzleCells();
    for (const auto& piece : puzzlePiecesSpawner->TryCollectPuzzlePiece(cells)) {
        RequirementPuzzleItem* goal = Goals().TryCollectPuzzlePiece(false);
        if (!goal) continue;
        requirementsCharacter->AddHitParticle(piece->InstantiateHitParticle(goal->Color()),
                                              {goal, &RequirementPuzzleItem::Collect, true});
        piece->Object().SetActive(false);
    }
}

bool HexGameController::IsLevelCompleted() const {
    const RequirementsControllerBase& goals = Goals();
    const bool hasGoals = !goals.Items().empty() || goals.Puzzle();
    if (hasGoals && goals.IsAllRequirementsCollected()) return true;
    return IsPuzzleLevel() ? tilesController->IsAllPuzzleTilesRevealed()
                           : tilesController->WillAllTilesBeDestroyed();
}

void HexGameController::CheckIfLevelCompleted() {
    if (!IsLevelCompleted()) return CheckForKapsRefresh();
    uiController->DisableUI();
    Run(WinOnceAllHasArrived(moves.Now()));
}

/// The last goal wins the level when it arrives. This is for a board that is done without it.
Routine HexGameController::WinOnceAllHasArrived(LevelMoves::Move move) {
    co_await engine::Until([this] { return !requirementsCharacter->IsCollectingHitParticles(); });
    co_await engine::Seconds(LAST_GOAL_PATIENCE);
    if (moves.IsGoing(move)) WinGame();
}

// --- goals ---------------------------------------------------------------------------------------

void HexGameController::OnColorTileCreated(Tiles::OccupiedColorTile* tile) {
    Goals().IncrementColorRequirement(tile->ColorType(), 1);
}

void HexGameController::OnColorTileDestroyed(Tiles::OccupiedColorTile* tile) {
    if (auto* goal = Goals().TryCollect(tile->ColorType(), 1, false))
        requirementsCharacter->SpawnHitParticle(*tile, {goal, &RequirementItem::UpdateText});
}

void HexGameController::OnSpawnerTileDestroyed(Tiles::SpawnerTile* tile) {
    constexpr auto Spawner = Tiles::CustomCellTileType::SpawnerTile;
    if (auto* goal = Goals().TryCollect(Spawner, 1, false))
        requirementsCharacter->AddHitParticle(tile->InstantiateHitParticle(),
                                              {goal, &RequirementItem::UpdateText});
}

}
