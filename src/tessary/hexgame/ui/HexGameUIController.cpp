#include "tessary/hexgame/ui/HexGameUIController.h"

#include "engine/drawing/Camera.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/hexgame/boosters/BoostersController.h"
#include "tessary/hexgame/kaps/KapsController.h"
#include "tessary/hexgame/touch/HexGameTouchController.h"
#include "tessary/hexgame/ui/LevelNumberPanel.h"
#include "tessary/hexgame/ui/PauseButton.h"
#include "tessary/hexgame/ui/RefreshCountPanel.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/popups/PopupsController.h"

using Quillory::TouchControls;

namespace Tessary::HexGame {

namespace {
const engine::Registered<HexGameUIController> registered{"HexGameUIController"};
}

void HexGameUIController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("uiCamera", uiCamera);
    field("uiRaycaster", uiRaycaster);
    field("popupsController", popupsController);
    field("pauseButton", pauseButton);
    field("refreshCountPanel", refreshCountPanel);
    field("levelNumberPanel", levelNumberPanel);
    field("boostersController", boostersController);
    field("kapsController", kapsController);
    field("coinsBar", coinsBar);
    field("collectionViewController", collectionViewController);
}

void HexGameUIController::OnWake() {
    collectionViewController->Initialize();
    collectionViewController->Hide(0);
}

void HexGameUIController::OnStart() {
    coinsBar->SetState();
}

void HexGameUIController::OnEnable() {
    Listen(pauseButton->OnClick, &HexGameUIController::OnPauseButtonClick);
    Listen(kapsController->OnPlaceKap, &HexGameUIController::OnPlaceKap);
}

// --- set-up ------------------------------------------------------------------------------------------------

void HexGameUIController::SetReferences(Tiles::TilesController& tilesController,
                                        engine::Camera& newSceneCamera) {
    sceneCamera = newSceneCamera;
    kapsController->SetReferences(*uiCamera, tilesController);
    boostersController->SetReferences(*uiCamera, tilesController);
}

void HexGameUIController::CreateTouchCountroller() {
    touchController = std::make_shared<HexGameTouchController>(*uiCamera, uiRaycaster.Get());
    TouchControls::Instance->SetTouchController(*touchController);
}

void HexGameUIController::EnableTouches(bool isEnabled) {
    TouchControls::Instance->SetTouchEnabled(isEnabled);
}

void HexGameUIController::Init(engine::Callback<int> onKapDragged, std::function<bool()> isLessonOn,
                               const Collection::AnimalDataList& selectedAnimalData,
                               std::optional<int> levelNumber) {
    isUIEnabled = true;
    hasClaimedRewards = false;
    const auto isInteractionEnabled = [this] { return isUIEnabled; };

    kapsController->SetEventCallbacks({this, &HexGameUIController::OnBeginKapDrag},
                                      {this, &HexGameUIController::OnEndKapDrag}, std::move(onKapDragged));
    kapsController->SetFunctions(isInteractionEnabled);
    kapsController->Init(*touchController, selectedAnimalData);

    boostersController->SetEventCallbacks({this, &HexGameUIController::OnBeginBoosterDrag},
                                          {this, &HexGameUIController::OnEndBoosterDrag},
                                          {this, &HexGameUIController::OnBoosterBuyButtonClicked});
    // What a lesson uses is not taken from the player.
    boostersController->SetFunctions(isInteractionEnabled,
                                     [isLessonOn = std::move(isLessonOn)] { return !isLessonOn(); });
    boostersController->Init(levelNumber);

    refreshCountPanel->Init(DEFAULT_REFRESH_COUNT);
}

// --- what lies around the board ----------------------------------------------------------------------------

void HexGameUIController::ShowRefreshCount(float time, float delay) {
    refreshCountPanel->Show(time, delay);
}

void HexGameUIController::ShowKapsController(float time, float delay) {
    kapsController->Show(time, delay);
}

void HexGameUIController::ShowBoostersController(float time, float delay) {
    boostersController->Show(time, delay);
}

void HexGameUIController::ShowPauseButton(float time, float delay) {
    pauseButton->Show(time, delay);
}

void HexGameUIController::SetLevelNumber(int levelNumber) {
    levelNumberPanel->Init(levelNumber);
}

void HexGameUIController::ShowLevelNumber(float time, float delay) {
    levelNumberPanel->Show(time, delay);
}

void HexGameUIController::EnableBoostersAnimation(bool isEnabled) {
    boostersController->EnableBoostersAnimation(isEnabled);
}

void HexGameUIController::HideAll(float time) {
    pauseButton->Hide(time, 0);
    refreshCountPanel->Hide(time, 0);
    levelNumberPanel->Hide(time, 0);
    boostersController->Hide(time, 0);
    kapsController->Hide(time, 0);
    boostersController->EnableBoostersAnimation(false);
}

// --- whether kaps and boosters may be used -----------------------------------------------------------------

void HexGameUIController::DisableUI() {
    isUIEnabled = false;
    kapsController->DisableInteraction();
    boostersController->DisableInteraction();
}

void HexGameUIController::EnableUI() {
    if (IsDragging()) return;
    isUIEnabled = true;
    kapsController->EnableInteraction();
    boostersController->EnableInteraction();
}

bool HexGameUIController::IsDragging() const {
    return kapsController->IsDragging() || boostersController->IsDragging();
}

void HexGameUIController::OnBeginKapDrag() {
    boostersController->DisableInteraction();
}

void HexGameUIController::OnEndKapDrag() {
    if (isUIEnabled) boostersController->EnableInteraction();
}

void HexGameUIController::OnBeginBoosterDrag() {
    kapsController->DisableInteraction();
}

void HexGameUIController::OnEndBoosterDrag() {
    if (isUIEnabled) kapsController->EnableInteraction();
}

void HexGameUIController::SetTutorialModeOnUI(bool isTutorialMode) {
    kapsController->SetTutorialMode(isTutorialMode);
    boostersController->SetTutorialMode(isTutorialMode);
    pauseButton->SetInteractable(!isTutorialMode);
}

std::vector<Ref<ITutorialObject>> HexGameUIController::GetUITutorialObjects() const {
    return {pauseButton, refreshCountPanel, boostersController, kapsController, levelNumberPanel};
}

// --- kaps and boosters -------------------------------------------------------------------------------------

void HexGameUIController::OnPlaceKap(Kap* kap, Tiles::EmptyTileBase* animalTile, TileList targetTiles) {
    OnSpawnAnimal(kap, animalTile, std::move(targetTiles));
}

WorldKap& HexGameUIController::GetWorldKap() {
    return kapsController->GetWorldKap();
}

bool HexGameUIController::IsAnyKapBeingPlaced() const {
    return kapsController->AnyKapsBeingPlaced();
}

bool HexGameUIController::HasKaps() const {
    return kapsController->HasKaps();
}

bool HexGameUIController::HasUsefulKaps() const {
    return kapsController->HasUsefulKaps();
}

bool HexGameUIController::CanRespawnHelp() const {
    return kapsController->CanRespawnHelp();
}

const std::vector<Ref<Kap>>& HexGameUIController::GetSpawnedKaps() const {
    return kapsController->SpawnedKaps();
}

void HexGameUIController::RemoveUnnecessaryKaps(const TileList& tiles) {
    kapsController->RemoveUnnecessaryKaps(tiles);
}

void HexGameUIController::RespawnKaps(const TileList& tiles) {
    kapsController->RespawnKaps(tiles);
}

bool HexGameUIController::HasAnimalData(const Collection::AnimalData& animalData) const {
    return kapsController->HasAnimalData(animalData);
}

BoosterButton* HexGameUIController::GetBoosterButton(BoosterType boosterType) const {
    return boostersController->GetBooster(boosterType);
}

const Analytics::UsedBoosters& HexGameUIController::GetUsedBoosters() const {
    return boostersController->UsedBoosters();
}

// --- places and time ---------------------------------------------------------------------------------------

vec3 HexGameUIController::ConvertPositionUIToGameplay(vec3 worldPositionUI, float zPosition) const {
    return sceneCamera->ViewportToWorld(
        uiCamera->WorldToViewport({worldPositionUI.x, worldPositionUI.y, zPosition}));
}

vec3 HexGameUIController::ConvertPositionGameplayToUI(vec3 worldPositionGameplay, float zPosition) const {
    return uiCamera->ViewportToWorld(
        sceneCamera->WorldToViewport({worldPositionGameplay.x, worldPositionGameplay.y, zPosition}));
}

void HexGameUIController::StartCountingLevelTime() {
    levelStartTime = engine::Time::Now();
    levelTotalPausedTime = 0;
    pauseStart.reset();
}

double HexGameUIController::GetTotalLevelPlaytime() const {
    const double now = engine::Time::Now();
    return now - levelStartTime - levelTotalPausedTime - (now - pauseStart.value_or(now));
}

// --- the collection before the board -----------------------------------------------------------------------

void HexGameUIController::InvokeOnUIShown() {
    if (std::exchange(isUIShown, true)) return;
    OnUIShown();
    // The board's camera no longer paints over the last frame.
    uiCamera->clearMode = engine::ClearMode::Color;
}

void HexGameUIController::InvokeOnUIHidden() {
    if (!isUIShown || collectionViewController->IsShown()) return;
    isUIShown = false;
    OnUIHidden();
    uiCamera->clearMode = engine::ClearMode::Depth;
}

}
