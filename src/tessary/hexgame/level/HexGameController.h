#pragma once
#include <map>
#include <optional>

#include "engine/maths/Maths.h"
#include "tessary/collection/AnimalData.h"
#include "tessary/hexgame/level/LevelMoves.h"
#include "tessary/hexgame/rules/levels/CustomCellTileType.h"
#include "tessary/hexgame/rules/RequirementsType.h"
#include "tessary/hexgame/rules/TileColorLogic.h"
#include "tessary/hexgame/tutorial/TaughtLevel.h"
#include "tessary/hexgame/ui/HexGameUIController.h"
#include "tessary/shared/world/DollhouseRoomType.h"

namespace engine {
class AudioClip;
}
namespace Tessary {
class ParticlesVfx;
}
namespace Tessary::Collection {
class AllKapIconDataList;
}
namespace Tessary::HexGame::Tiles {
class AllLevelsData;
class EmptyStickyTile;
class GridLayoutData;
class LevelData;
class OccupiedColorTile;
class SpawnerTile;
}

namespace Tessary::HexGame {

class Animal;
class Background;
class BoosterBase;
class BoosterVfxSet;
class ComboController;
class HexGameAnimalController;
class HexGameCameraController;
class HexGameCoinsSpawner;
class PuzzlePiecesSpawner;
class PuzzleReveal;
class RequirementsCharacterBase;
class RequirementsControllerBase;
class RoomThemeData;
class TutorialController;
struct CoinsSpawnSettings;

/// Plays the hex puzzle, one level after the other, from the scene's arrival until the child goes home. It
/// owns no tiles, kaps or popups: it leads those who do through a level.
///
/// `LevelStart.cpp` builds a level up to the moment when the child can drag the first kap, `LevelPlay.cpp`
/// follows each move until all it caused is over, `LevelRefill.cpp` brings new kaps, and `LevelEnd.cpp`
/// celebrates or consoles and goes on.
class HexGameController : public Component, public TaughtLevel {
public:
    /// How many animals a level offers.
    static constexpr int MAX_SELECTED_ANIMAL_COUNT = 14;
    /// Colours of a level that does not ask for another number.
    static constexpr int MAX_COLOR_COUNT = 4;
    /// Enemies make their entrance in every level, known or not.
    static constexpr bool ALWAYS_INTRODUCE_ENEMY_TILES = true;
    /// Seconds until the hand shows where to tap.
    static constexpr float HINT_DELAY = 10;

    using TileList = HexGameUIController::TileList;

    // --- levels ----------------------------------------------------------------------------------
    /// What a board is made of. A restart takes it over from the level that was lost.
    struct Selection {
        Collection::AnimalDataList animals;
        TileColors colorTypes;
        /// Nothing for a level that was made by hand.
        Asset<Tiles::GridLayoutData> gridLayoutData;
    };
    /// The player's present level. `reset` may change the room and introduces enemies.
    void StartGame(float delay, std::optional<Selection> previous, bool reset);
    void RestartGame();
    void LoadNextLevel();
    void ClearGame();
    void GoHome(GoHomeLocation location, bool tryShowAd);

    // --- what others ask -------------------------------------------------------------------------
    /// The player's very first level.
    bool IsCoreGameTutorial() const { return !skipTutorial && levelNumber < 2; }
    bool IsPuzzleLevel() const { return requirementsType == RequirementsType::Puzzle; }
    bool IsTutorialActive() const;
    bool IsMoveUnderWay() const override { return moves.AreUnderWay(); }
    Animal* TryGetAnimal(std::string_view animalKey) const override;
    bool IsPlayingVfx(BoosterType boosterType) const;
    /// So many kaps were placed in this level.
    void TrackDraggedKap(int kapNumber);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    using CustomTileCount = std::map<Tiles::CustomCellTileType, int>;

    void OnUIShown();
    void OnUIHidden();
    /// Of the level; the character beside the board thinks of them.
    RequirementsControllerBase& Goals() const;

    // --- start -----------------------------------------------------------------------------------
    void SetRoomTheme();
    const RoomThemeData& FindTheme() const;
    void LoadTiles();
    void KeepToColorsOnBoard();
    void TrySpawnPuzzlePieces(const std::vector<engine::ivec3>& cells);
    void InitGoals();
    CustomTileCount SpawnerCount() const;
    std::vector<Ref<Tiles::TileBase>> NewEnemies() const;
    Routine ShowLevel(float delay);
    void ShowCollectPopup();
    void OnCollectPopupClosed();
    void OnEnemiesIntroduced();
    Routine BeginPlay(LevelMoves::Move now);
    void ContinueGame();
    void TryShowNotification();

    // --- moves -----------------------------------------------------------------------------------
    void SpawnAnimal(Kap* kap, Tiles::EmptyTileBase* animalTile, TileList targetTiles);
    void PlaceAnimal(Ref<Animal> animal, vec3 size, Ref<Tiles::EmptyTileBase> tile, TileList targetTiles,
                     LevelMoves::Move move);
    void OnAllTilesTargeted(Ref<Animal> animal, Ref<Tiles::EmptyTileBase> tile, LevelMoves::Move move);
    void SpawnBooster(BoosterBase* booster, BoosterVfxSet* vfx, Tiles::TileBase* selectedTile,
                      TileList targetTiles);
    void TryDamageRandomTile(int tileCount, vec3 position);

    /// Reserves the hits, so that everybody knows what will become of the tiles.
    LevelMoves::Move BeginMove(const TileList& targetTiles);
    void OnBeforeDamageAllCells(int comboTargetTilesCount);
    Routine WaitUntilAllTilesAreDamaged(TileList targetTiles, LevelMoves::Move move);
    void OnAllCellsDamaged(LevelMoves::Move move);
    void CollectPuzzlePieces();
    void CheckIfLevelCompleted();
    bool IsLevelCompleted() const;
    Routine WinOnceAllHasArrived(LevelMoves::Move move);

    // --- new kaps --------------------------------------------------------------------------------
    /// The child goes on, or gets new kaps first.
    void CheckForKapsRefresh();
    Routine BringNewKaps(LevelMoves::Move now);
    bool IsQuiet() const;
    bool HasUsefulBoosters() const;
    void RefreshKaps();
    void ShowContinuePopup();

    // --- what moves change -----------------------------------------------------------------------
    bool TryRemoveAnimalFromTile(Tiles::EmptyTileBase& animalTile);
    void TryRemoveAnimal(Tiles::EmptyStickyTile* stickyTile);
    void OnColorTileCreated(Tiles::OccupiedColorTile* tile);
    void OnColorTileDestroyed(Tiles::OccupiedColorTile* tile);
    void OnSpawnerTileDestroyed(Tiles::SpawnerTile* tile);
    void SpawnCoinsFromCombo(CoinsSpawnSettings settings);

    // --- end -------------------------------------------------------------------------------------
    void WinGame();
    Routine WinAfterTutorial(LevelMoves::Move now);
    void LoseGame() { GameOver(false); }
    void GameOver(bool won);
    /// All that a win changes for good, before anything is shown of it.
    void SaveWin();
    Routine ShowGameOver(bool won);
    void Celebrate();
    void OnTryShowLevelRewards();
    void ShowLevelCompletedPopup();
    // The first click on the first level's popup is reported.
    void OnHomeButtonClick(bool wasAuto);
    void OnNextButtonClick(bool wasAuto);
    void StopTrackingClicks();
    void LoadNextLevelAfterInterstitial();
    void LeavePausedLevel();
    void ShowLevelFailedPopup();
    void SetNextLevelNumber();
    static int IncrementLevelAttempts(int level);

    Ref<HexGameCameraController> cameraController;
    /// At the camera while the board is seen.
    Ref<SceneObject> ear;
    Ref<HexGameUIController> uiController;
    Ref<Tiles::TilesController> tilesController;
    Ref<TutorialController> tutorialController;
    Ref<ComboController> comboController;
    Ref<HexGameCoinsSpawner> coinsSpawner;
    Ref<HexGameAnimalController> animalController;
    Asset<engine::AudioClip> backgroundMusic;
    Asset<Tiles::AllLevelsData> allLevelsData;
    std::vector<Asset<RoomThemeData>> roomThemeDataList;
    Asset<Collection::AllKapIconDataList> kapIconDataList;
    Ref<PuzzlePiecesSpawner> puzzlePiecesSpawner;
    Ref<PuzzleReveal> puzzleRevealPrefab;
    int puzzlePiecesCount = 3;
    Asset<engine::AudioClip> winSfx;
    Ref<ParticlesVfx> winParticlesVfx;

    // --- the room, which may stay from level to level --------------------------------------------
    std::optional<DollhouseRoomType> currentRoomType;
    /// It was drawn among the open ones.
    bool isRandomRoomType = false;
    Ref<Background> backgroundObject;
    Ref<RequirementsCharacterBase> requirementsCharacter;

    // --- the level -------------------------------------------------------------------------------
    int levelNumber = 1;
    /// Nothing for a level that is made anew each time.
    Asset<Tiles::LevelData> levelData;
    Selection selection;
    RequirementsType requirementsType = RequirementsType::Default;
    bool skipTutorial = false;
    bool tryShowTutorial = false;
    /// Enemies make their entrance.
    bool introduceEnemies = false;
    /// It pays what the level grants: a first start of a level that was not completed yet.
    bool isNewLevel = false;
    int comboCoinsCount = 0;
    LevelMoves moves;
    Ref<CollectPopup> collectPopup;

    // --- its end ---------------------------------------------------------------------------------
    Ref<PuzzleReveal> puzzleReveal;
    bool wasCoreGameTutorial = false;
    bool wasCoreGameTutorialCompleted = false;
    bool hasNewRoom = false;
    Ref<LevelCompletedPopup> completedPopup;
};

}
