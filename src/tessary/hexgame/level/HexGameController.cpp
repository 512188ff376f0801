#include "tessary/hexgame/level/HexGameController.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Tilemap.h"
#include "engine/input/Touch.h"
#include "engine/sound/AudioClip.h"
#include "tessary/analytics/GameplayAnalytics.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/kaps/KapIcons.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/ParticlesVfx.h"
#include "tessary/hexgame/animals/HexGameAnimalController.h"
#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/animals/rooms/RoomThemeData.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/boosters/BoostersController.h"
#include "tessary/hexgame/camera/HexGameCameraController.h"
#include "tessary/hexgame/combo/ComboController.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/puzzle/PuzzlePiecesSpawner.h"
#include "tessary/hexgame/puzzle/PuzzleReveal.h"
#include "tessary/hexgame/rules/levels/AllLevelsData.h"
#include "tessary/hexgame/tutorial/TutorialController.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"

namespace Tessary::HexGame {

namespace {

const engine::Registered<HexGameController> registered{"HexGameController"};

/// For the fade of the loading screen.
constexpr float FIRST_LEVEL_DELAY = 0.5f;

}

void HexGameController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("cameraController", cameraController);
    field("ear", ear);
    field("uiController", uiController);
    field("tilesController", tilesController);
    field("tutorialController", tutorialController);
    field("comboController", comboController);
    field("coinsSpawner", coinsSpawner);
    field("animalController", animalController);
    field("backgroundMusic", backgroundMusic);
    field("allLevelsData", allLevelsData);
    field("roomThemeDataList", roomThemeDataList);
    field("kapIconDataList", kapIconDataList);
    field("puzzlePiecesSpawner", puzzlePiecesSpawner);
    field("puzzleRevealPrefab", puzzleRevealPrefab);
    field("puzzlePiecesCount", puzzlePiecesCount);
    field("winSfx", winSfx);
    field("winParticlesVfx", winParticlesVfx);
}

void HexGameController::OnWake() {
    engine::Touches::SetMultiTouch(false);
    engine::Camera& sceneCamera = cameraController->SceneCamera();
    tilesController->SetReferences(uiController->UICamera(), sceneCamera);
    uiController->SetReferences(*tilesController, sceneCamera);
    tutorialController->SetReferences(*this, *uiController, sceneCamera, *tilesController);
    winParticlesVfx->SetSortingOrder(SortingOrderHelper::GetConfettiOrder());
    coinsSpawner->SetReferences(uiController->CoinsBar());
    animalController->SetReferences(tilesController->Tilemap().Object());
}

void HexGameController::OnStart() {
    Shared::AudioController::PlayBackgroundMusic(backgroundMusic, false);
    Shared::CoinsController::Instance->SetReferences(uiController->CoinsBar());
    uiController->CreateTouchCountroller();
    StartGame(FIRST_LEVEL_DELAY, {}, true);
    Analytics::GameplayAnalytics::TrackFirstTime("Core game loaded");
}

void HexGameController::OnEnable() {
    Listen(uiController->OnGoHome, &HexGameController::GoHome);
    Listen(uiController->OnSpawnAnimal, &HexGameController::SpawnAnimal);
    Listen(uiController->BoostersController().OnSpawnBooster, &HexGameController::SpawnBooster);
    Listen(uiController->OnUIShown, &HexGameController::OnUIShown);
    Listen(uiController->OnUIHidden, &HexGameController::OnUIHidden);
    Listen(tilesController->OnColorTileCreated, &HexGameController::OnColorTileCreated);
    Listen(tilesController->OnColorTileDestroyed, &HexGameController::OnColorTileDestroyed);
    Listen(tilesController->OnStickyTileDamaged, &HexGameController::TryRemoveAnimal);
    Listen(tilesController->OnSpawnerTileDestroyed, &HexGameController::OnSpawnerTileDestroyed);
    Listen(comboController->OnDamageRandomTile, &HexGameController::TryDamageRandomTile);
    Listen(comboController->OnSpawnCoins, &HexGameController::SpawnCoinsFromCombo);
}

void HexGameController::OnDestroy() {
    engine::Touches::SetMultiTouch(true);
}

void HexGameController::OnUIShown() {
    cameraController->SceneCamera().Object().SetActive(false);
}

void HexGameController::OnUIHidden() {
    cameraController->SceneCamera().Object().SetActive(true);
}

RequirementsControllerBase& HexGameController::Goals() const {
    return requirementsCharacter->Requirements();
}

bool HexGameController::IsTutorialActive() const {
    return tutorialController->IsTutorialActive();
}

Animal* HexGameController::TryGetAnimal(std::string_view animalKey) const {
    return animalController->TryGetAnimal(animalKey);
}

bool HexGameController::IsPlayingVfx(BoosterType boosterType) const {
    return uiController->BoostersController().IsPlayingVfx(boosterType);
}

void HexGameController::TrackDraggedKap(int kapNumber) {
    if (IsCoreGameTutorial()) Analytics::OnboardingAnalytics::TrackDraggedFlip(kapNumber, levelNumber);
}

}
