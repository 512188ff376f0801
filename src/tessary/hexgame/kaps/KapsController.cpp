#include "tessary/hexgame/kaps/KapsController.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/kaps/Kap.h"
#include "tessary/hexgame/kaps/KapsControllerPart.h"
#include "tessary/hexgame/kaps/KapsScrollWindow.h"
#include "tessary/hexgame/kaps/WorldKap.h"
#include "tessary/hexgame/light/LessonLight.h"
#include "tessary/hexgame/touch/HexGameTouchController.h"
#include "tessary/shared/ui/buttons/ClickableButton.h"

using engine::Mix;

namespace Tessary::HexGame {

namespace {
const engine::Registered<KapsController> registered{"KapsController"};
}

void KapsController::Fields(engine::FieldVisitor& field) {
    UIPanel::Fields(field);
    field("minAspect", minAspect);
    field("minMaxScale", minMaxScale);
    field("minMaxPosY", minMaxPosY);
    field("parts", parts);
    field("canvasScaler", canvasScaler);
    field("defaultCanvasScale", defaultCanvasScale);
    field("kapPrefab", kapPrefab);
    field("kapParent", kapParent);
    field("kapsPositionsCount", kapsPositionsCount);
    field("layoutGroup", layoutGroup);
    field("worldKapPrefab", worldKapPrefab);
    field("scrollWindow", scrollWindow);
    field("scrollTime", scrollTime);
    field("scaleCurve", scaleCurve);
    field("removeExtraKapSizeTreshold", removeExtraKapSizeTreshold);
    field("topSpawnPos", topSpawnPos);
    field("bottomSpawnPos", bottomSpawnPos);
    field("upButton", upButton);
    field("downButton", downButton);
    field("minScrollSpeed", minScrollSpeed);
    field("maxScrollSpeed", maxScrollSpeed);
    field("scrollSpeedIncrementSpeed", scrollSpeedIncrementSpeed);
    field("maxScrollOffset", maxScrollOffset);
}

void KapsController::OnWake() {
    UIPanel::OnWake();
    if (!topSpawnPos) topSpawnPos = upButton->Object();
    if (!bottomSpawnPos) bottomSpawnPos = downButton->Object();
    for (int i = 0; i < kapsPositionsCount; ++i) {
        SceneObject& slot = SceneObject::Create("Pos_" + std::to_string(i), &layoutGroup->Object());
        slot.SetPlacement({});
        kapsPositions.emplace_back(slot);
    }
    layoutGroup->SetEnabled(true);
}

void KapsController::OnEnable() {
    UIPanel::OnEnable();
    for (const auto& [button, end] : {std::pair(upButton, End::Top), {downButton, End::Bottom}}) {
        Listen(button->OnClick, &KapsController::OnScrollButtonClicked);
        Listen(button->OnStartedClick, &KapsController::OnStartScrolling, end);
        Listen(button->OnContinuedClick, &KapsController::OnContinueScrolling);
    }
    Listen(Kap::OnKapDragged, &KapsController::TrackDraggedKap);
}

void KapsController::TrackDraggedKap() {
    onKapDragged(++draggedKapCount);
}

// --- a level -------------------------------------------------------------------------------------------

void KapsController::SetReferences(engine::Camera& newUICamera, Tiles::TilesController& newTilesController) {
    uiCamera = newUICamera;
    tilesController = newTilesController;
    scrollWindow->SetUICamera(newUICamera);
    ForceOnAspectValueChanged();
}

void KapsController::SetEventCallbacks(Action newOnBeginDrag, Action newOnEndDrag,
                                       engine::Callback<int> newOnKapDragged) {
    onBeginDrag = std::move(newOnBeginDrag);
    onEndDrag = std::move(newOnEndDrag);
    onKapDragged = std::move(newOnKapDragged);
}

void KapsController::SetFunctions(std::function<bool()> newIsUIInteractionEnabled) {
    isUIInteractionEnabled = std::move(newIsUIInteractionEnabled);
}

void KapsController::Init(HexGameTouchController& newTouchController,
                          Collection::AnimalDataList newAnimalDataList) {
    touchController = newTouchController;
    scrollWindow->SetEventCallbacks({this, &KapsController::OnScrollStart}, {this, &KapsController::OnScroll},
                                    {this, &KapsController::OnScrollEnd});
    EnableInteraction(false);
    for (const auto& kap : std::exchange(spawnedKaps, {})) kap->Object().Destroy();
    draggedKapCount = 0;
    animalDataList = std::move(newAnimalDataList);
    availableAnimalData = animalDataList;
    SpawnKaps(0, 0);
    EnableInteraction(true);
    HideArrows(0);
}

void KapsController::Show(float time, float delay) {
    UIPanel::Show(time, delay);
    const float partsTime = AnimateParts(time + delay, false);
    if (!availableAnimalData.empty()) ShowArrows(ARROWS_TIME, time + delay + partsTime);
}

void KapsController::Hide(float time, float delay) {
    UIPanel::Hide(time, delay);
    AnimateParts(delay, true);
    HideArrows(delay);
}

float KapsController::AnimateParts(float delay, bool reverse) {
    float longest = 0;
    for (const auto& part : parts)
        if (auto* animated = dynamic_cast<KapsControllerAnimatablePart*>(part.Get()))
            longest = std::max(longest, animated->Animate(delay, reverse));
    return longest;
}

void KapsController::UpdateScale(float aspect) {
    const float share =
        aspect <= minAspect ? 0 : std::clamp((aspect - minAspect) / (targetAspect - minAspect), 0.0f, 1.0f);
    const float scale = Mix(minMaxScale.x, minMaxScale.y, share);
    const float partShare = scale <= 1 ? 0 : (scale - 1) / (minMaxScale.y - 1);
    for (const auto& part : parts) part->TryUpdatePart(partShare);

    const float canvasScale = canvasScaler ? defaultCanvasScale / canvasScaler->LocalScale().x : 1;
    Object().SetLocalScale(scale * canvasScale);
    Object().SetAnchoredPosition(
        {Object().Placement().anchoredPosition.x, Mix(minMaxPosY.x, minMaxPosY.y, share)});
    engine::Layout::Rebuild(Object());
    for (const auto& kap : spawnedKaps) kap->TryUpdatePosition();
}

// --- who may be used -----------------------------------------------------------------------------------

void KapsController::EnableInteraction(bool isEnabled) {
    isInteractable = isEnabled && !isTutorialMode;
    UpdateKapScroll();
    // Back in the tray, it is one of the others.
    if (!isEnabled && draggedKap) draggedKap->TryCancelDrag();
    for (const auto& kap : spawnedKaps) kap->EnableDrag(isEnabled && !draggedKap);
}

void KapsController::SetTutorialMode(bool isOn) {
    isTutorialMode = isOn;
    isInteractable = !isOn;
    scrollWindow->Interactable = !isOn;
    UpdateKapScroll();
    for (const auto& kap : spawnedKaps) {
        kap->CancelDragDelay();
        kap->Interactable = !isOn;
    }
}

// --- what kaps tell ------------------------------------------------------------------------------------

void KapsController::OnBeginKapDrag(Kap* kap) {
    draggedKap = kap;
    onBeginDrag();
    TryFillKapPosition(*kap);
    UpdateKapScroll();
    for (const auto& other : spawnedKaps) other->EnableDrag(false);
}

void KapsController::OnEndKapDrag(Kap* kap, bool wasUsed) {
    draggedKap = nullptr;
    if (wasUsed) {
        OnKapRemoved(*kap);
    } else {
        TryFindKapPosition(*kap);
    }
    onEndDrag();
    if (!isInteractable || !isUIInteractionEnabled()) return;
    UpdateKapScroll();
    for (const auto& other : spawnedKaps) other->EnableDrag(true);
}

void KapsController::OnSwitchToScroll(Kap* kap, vec3 touchPos) {
    touchController->SwitchDraggableObjects(touchPos, *kap, *scrollWindow);
}

// --- on their way to the board -------------------------------------------------------------------------

WorldKap& KapsController::GetWorldKap() {
    return worldKapsPool.Take(*worldKapPrefab);
}

bool KapsController::AnyKapsBeingPlaced() const {
    return std::ranges::any_of(worldKapsPool.Used(), &WorldKap::IsBeingPlaced, &Ref<WorldKap>::operator*);
}

// --- tutorials -----------------------------------------------------------------------------------------

LessonLight* KapsController::ActiveTutorial() const {
    return Light() && Light()->IsTutorialActive() ? Light() : nullptr;
}

void KapsController::SetAsTutorialObject(LessonLight& newLight) {
    TutorialObject::SetAsTutorialObject(newLight);
    for (const auto& kap : spawnedKaps) kap->SetAsTutorialObject(newLight);
}

void KapsController::RemoveAsTutorialObject() {
    TutorialObject::RemoveAsTutorialObject();
    for (const auto& kap : spawnedKaps) kap->RemoveAsTutorialObject();
}

}
