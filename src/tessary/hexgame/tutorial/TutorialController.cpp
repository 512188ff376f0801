#include "tessary/hexgame/tutorial/TutorialController.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"
#include "tessary/hexgame/tutorial/TaughtLevel.h"
#include "tessary/hexgame/tutorial/TutorialSkipUILayer.h"
#include "tessary/hexgame/ui/HexGameUIController.h"
#include "tessary/shared/ui/hints/HintHand.h"

using engine::Tween;

namespace Tessary::HexGame {

namespace {

const engine::Registered<TutorialController> registered{"TutorialController"};

const engine::PropertyId Color_("_Color");

Asset<engine::Material> Recolored(const Asset<engine::Material>& source, const engine::Color& color) {
    Asset<engine::Material> copy = source->Copy();
    copy->properties.Set(Color_, color);
    return copy;
}

}

void TutorialController::Fields(engine::FieldVisitor& field) {
    LessonStage::Fields(field);
    field("skipUILayer", skipUILayer);
    field("overlayColor", overlayColor);
    field("overlayMaterial", overlayMaterial);
    field("highlightColor", highlightColor);
    field("highlightOverlayMaterial", highlightOverlayMaterial);
    field("arrowHintPrefab", arrowHintPrefab);
    field("arrowHintOffset", arrowHintOffset);
    field("arrowMoveOffset", arrowMoveOffset);
    field("arrowMoveTime", arrowMoveTime);
}

void TutorialController::OnWake() {
    LessonStage::OnWake();
    // Over the room, but under everything before it.
    backgroundOverlay->order = SortingOrderHelper::GetBackgroundOrder() + 1;
    skipUILayer->EnableLayer(false);
}

void TutorialController::SetReferences(TaughtLevel& newLevel, HexGameUIController& newUIController,
                                       engine::Camera& newSceneCamera,
                                       Tiles::TilesController& newTilesController) {
    level = newLevel;
    uiController = newUIController;
    sceneCamera = newSceneCamera;
    tilesController = newTilesController;
}

void TutorialController::SetReferences(Background& newRoom,
                                       RequirementsCharacterBase& newRequirementsCharacter) {
    room = newRoom;
    requirementsCharacter = newRequirementsCharacter;
}

// --- the overlay -------------------------------------------------------------------------------------------

void TutorialController::TryInitMaterials() {
    if (newOverlayMaterial) return;
    newOverlayMaterial = Recolored(overlayMaterial, overlayColor);
    newHighlightMaterial = Recolored(highlightOverlayMaterial, highlightColor);
    backgroundOverlay->material = newOverlayMaterial;
    SetOverlayAlpha(0);
}

void TutorialController::SetOverlayAlpha(float value) {
    LessonStage::SetOverlayAlpha(value);
    newOverlayMaterial->properties.Set(Color_, OverlayColor());
    OnChanged();
}

// --- what it covers ----------------------------------------------------------------------------------------

TutorialController::Objects TutorialController::GetTutorialObjects() const {
    Objects objects = uiController->GetUITutorialObjects();
    objects.emplace_back(room);
    objects.emplace_back(requirementsCharacter);
    for (const auto& tile : tilesController->GetAllTiles()) objects.emplace_back(tile);
    return objects;
}

TutorialController::TileList TutorialController::GetTutorialTiles(
    const std::vector<engine::ivec3>& cells) const {
    TileList tiles = tilesController->GetAllTiles();
    std::erase_if(tiles, [&](const auto& tile) { return !std::ranges::count(cells, tile->Cell()); });
    return tiles;
}

void TutorialController::AddNewTutorialObjects(const Objects& objects) {
    for (const auto& object : objects)
        if (object) AddNewTutorialObjects({object}, object->GetTutorialOverlayAlpha());
}

void TutorialController::AddNewTutorialObjects(const Objects& objects, float alpha) {
    for (const auto& object : objects) {
        if (!object || std::ranges::count(tutorialObjects, object)) continue;
        tutorialObjects.push_back(object);
        object->SetAsTutorialObject(*this);
        object->SetCustomTutorialOverlayAlpha(alpha);
    }
}

void TutorialController::ClearTutorialObjects() {
    for (const auto& object : std::exchange(tutorialObjects, {}))
        if (object) object->RemoveAsTutorialObject();
}

void TutorialController::Lift(const Objects& objects, float time) {
    ChangeOverlayAlpha(0, OverlayStrength() > 0 ? time : 0, objects);
}

void TutorialController::ChangeOverlayAlpha(float targetAlpha, float time, const Objects& objects) {
    std::vector<std::pair<Ref<ITutorialObject>, float>> starts;
    for (const auto& object : objects)
        if (object) starts.emplace_back(object, object->GetTutorialOverlayAlpha());
    Tween::Value<float>(this, 0, 1, time, {this, [starts, targetAlpha](float share) {
                                               for (const auto& [object, start] : starts)
                                                   if (object)
                                                       object->SetCustomTutorialOverlayAlpha(
                                                           engine::Mix(start, targetAlpha, share));
                                           }});
}

// --- the end of a level ------------------------------------------------------------------------------------

void TutorialController::ShowLevelEndOverlay(float time) {
    if (std::exchange(isLevelEndOverlayShown, true)) return;
    TryInitMaterials();
    const TileList tiles = tilesController->GetAllTiles();
    AddNewTutorialObjects({tiles.begin(), tiles.end()});
    AddNewTutorialObjects({room});
    ShowOverlay(time);
}

void TutorialController::HideLevelEndOverlay(float time) {
    if (!std::exchange(isLevelEndOverlayShown, false)) return;
    HideOverlay(time);
    ClearTutorialObjects();
}

}
