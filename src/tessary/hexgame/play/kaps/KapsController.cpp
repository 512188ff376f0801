#include "tessary/hexgame/play/kaps/KapsController.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "tessary/frame/ui/buttons/ClickableButton.h"
#include "tessary/hexgame/board/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/play/kaps/Kap.h"
#include "tessary/hexgame/play/kaps/KapsControllerPart.h"
#include "tessary/hexgame/play/kaps/KapsScrollWindow.h"
#include "tessary/hexgame/play/kaps/WorldKap.h"
#include "tessary/hexgame/play/touch/HexGameTouchController.h"
#include "tessary/hexgame/presentation/tutorial/TutorialController.h"

using engine::Ease;
using engine::Mix;

namespace Tessary::HexGame {

namespace {

const engine::Registered<KapsController> registered{"KapsController"};

constexpr float ARROWS_TIME = 0.2f;
/// In which a kap shrinks away that is of no use any more.
constexpr float REMOVE_TIME = 0.15f;

bool IsOnBoard(const Collection::AnimalData& animal, const Tiles::TileList<Tiles::TileBase>& tiles) {
    return std::ranges::any_of(tiles, [&](const auto& tile) {
        const auto* cell = dynamic_cast<const Tiles::EmptyTileBase*>(tile.Get());
        return cell && cell->AnimalData() == &animal;
    });
}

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
    field("images", images);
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
    for (const auto& [button, direction] : {std::pair(upButton, 1.0f), {downButton, -1.0f}}) {
        button->OnClick.Add(this, &KapsController::OnScrollButtonClicked);
        button->OnStartedClick.Add(this, &KapsController::OnStartScrolling, direction);
        button->OnContinuedClick.Add(this, &KapsController::OnContinueScrolling, direction);
    }
    Kap::OnKapDragged.Add(this, &KapsController::TrackDraggedKap);
}

void KapsController::OnDisable() {
    UIPanel::OnDisable();
    for (const auto& [button, direction] : {std::pair(upButton, 1.0f), {downButton, -1.0f}}) {
        button->OnClick.Remove(this, &KapsController::OnScrollButtonClicked);
        button->OnStartedClick.Remove(this, &KapsController::OnStartScrolling, direction);
        button->OnContinuedClick.Remove(this, &KapsController::OnContinueScrolling, direction);
    }
    Kap::OnKapDragged.Remove(this, &KapsController::TrackDraggedKap);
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
    SpawnKaps();
    EnableInteraction(true);
    HideArrows(0);
}

void KapsController::Show(float time, float delay) {
    UIPanel::Show(time, delay);
    float partsTime = 0;
    for (const auto& part : parts)
        if (auto* animated = dynamic_cast<KapsControllerAnimatablePart*>(part.Get()))
            partsTime = std::max(partsTime, animated->Animate(time + delay, false));
    if (!availableAnimalData.empty()) ShowArrows(ARROWS_TIME, time + delay + partsTime);
}

void KapsController::Hide(float time, float delay) {
    UIPanel::Hide(time, delay);
    for (const auto& part : parts)
        if (auto* animated = dynamic_cast<KapsControllerAnimatablePart*>(part.Get()))
            animated->Animate(delay, true);
    HideArrows(delay);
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
    EnableKapScroll(isInteractable && !draggedKap && !availableAnimalData.empty());
    // Back in the tray, it is one of the others.
    if (!isEnabled && draggedKap) draggedKap->TryCancelDrag();
    for (const auto& kap : spawnedKaps) kap->EnableDrag(isEnabled && !draggedKap);
}

void KapsController::SetTutorialMode(bool isOn) {
    isTutorialMode = isOn;
    isInteractable = !isOn;
    EnableKapScroll(!isOn && !draggedKap && !availableAnimalData.empty());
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
    EnableKapScroll(false);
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

// --- in and out ----------------------------------------------------------------------------------------

void KapsController::SpawnKaps() {
    for (const auto& slot : kapsPositions) {
        if (availableAnimalData.empty()) break;
        InsertKap(End::Bottom, spawnedKaps.size(), *slot, 0);
    }
}

Kap& KapsController::GetOrSpawnFromPool() {
    const auto idle = std::ranges::find_if(kapsPool, [](const auto& kap) { return kap->CanBeRespawned(); });
    if (idle != kapsPool.end()) {
        Kap& kap = **idle;
        kapsPool.erase(idle);
        kap.Object().SetActive(true);
        return kap;
    }
    Kap& kap = engine::Instantiate(*kapPrefab, kapParent.Get());
    kap.SetReferences(*uiCamera, *scrollWindow, *tilesController);
    const auto place = [this](Kap* placed, Tiles::EmptyTileBase* tile,
                              Tiles::TileList<Tiles::TileBase> targets) {
        OnPlaceKap(placed, tile, targets);
    };
    kap.SetEventCallbacks({this, &KapsController::OnBeginKapDrag}, {this, &KapsController::OnEndKapDrag},
                          {this, &KapsController::OnSwitchToScroll}, {this, place});
    return kap;
}

void KapsController::OnKapRemoved(Kap& kap) {
    kap.Object().SetActive(false);
    kapsPool.emplace_back(kap);
}

Kap& KapsController::InsertKap(End from, std::size_t index, SceneObject& target, float time) {
    Kap& kap = GetOrSpawnFromPool();
    kap.Init(*this, TakeFromQueue(from), target, time, Ease::InSine);
    kap.EnableDrag(isInteractable && !draggedKap);
    spawnedKaps.emplace(spawnedKaps.begin() + static_cast<std::ptrdiff_t>(index), kap);
    FixSpawnedKapsOrder();
    return kap;
}

void KapsController::SpawnNewKap(End from, std::size_t slot, float time) {
    InsertKap(from, slot, SpawnPos(from), time).ScrollTo(*kapsPositions[slot], time);
}

Asset<Collection::AnimalData> KapsController::TakeFromQueue(End end) {
    const auto next = end == End::Bottom ? availableAnimalData.begin() : availableAnimalData.end() - 1;
    const Asset<Collection::AnimalData> animal = *next;
    availableAnimalData.erase(next);
    return animal;
}

void KapsController::SendToQueue(End end, float time) {
    const auto leaving = end == End::Top ? spawnedKaps.begin() : spawnedKaps.end() - 1;
    Kap& kap = **leaving;
    spawnedKaps.erase(leaving);
    availableAnimalData.insert(end == End::Top ? availableAnimalData.end() : availableAnimalData.begin(),
                               kap.Animal());
    Leave(kap, SpawnPos(end), time);
}

void KapsController::Leave(Kap& kap, SceneObject& place, float time) {
    kap.CancelDragDelay();
    kap.Hide(time, Ease::InSine);
    kap.ScrollTo(place, time, {&kap, [this, &kap] { OnKapRemoved(kap); }});
}

void KapsController::FixSpawnedKapsOrder() {
    for (const auto& kap : spawnedKaps) kap->Object().SetLastSibling();
}

void KapsController::MoveKapsToSlots() {
    for (std::size_t i = 0; i < std::min(spawnedKaps.size(), kapsPositions.size()); ++i)
        if (spawnedKaps[i]->Target() != kapsPositions[i].Get())
            spawnedKaps[i]->ScrollTo(*kapsPositions[i], scrollTime, {}, Ease::InSine, true);
}

void KapsController::TryFillKapPosition(Kap& kap) {
    std::erase(spawnedKaps, &kap);
    MoveKapsToSlots();
    if (!availableAnimalData.empty() && spawnedKaps.size() < kapsPositions.size())
        SpawnNewKap(End::Bottom, spawnedKaps.size(), scrollTime);
    if (availableAnimalData.empty()) HideArrows(ARROWS_TIME);
}

void KapsController::TryFindKapPosition(Kap& kap) {
    const auto successor =
        std::ranges::find_if(spawnedKaps, [&](const auto& other) { return other->Target() == kap.Target(); });
    spawnedKaps.emplace(successor, kap);
    if (spawnedKaps.size() > kapsPositions.size()) {
        SendToQueue(End::Bottom, scrollTime);
        ShowArrows(ARROWS_TIME, 0);
    }
    MoveKapsToSlots();
    FixSpawnedKapsOrder();
}

// --- which animals are offered -------------------------------------------------------------------------

bool KapsController::IsKapNecessary(const Collection::AnimalData& animal,
                                    const Tiles::TileList<Tiles::TileBase>& tiles) {
    return std::ranges::any_of(tiles, [&](const auto& tile) {
        return std::ranges::any_of(animal.ColorTypes, [&](auto color) { return tile->CanBeTargeted(color); });
    });
}

void KapsController::RemoveUnnecessaryKaps(const Tiles::TileList<Tiles::TileBase>& tiles) {
    std::erase_if(availableAnimalData, [&](const auto& animal) { return !IsKapNecessary(*animal, tiles); });
    const auto kaps = spawnedKaps;
    for (const auto& kap : kaps) {
        if (IsKapNecessary(kap->AnimalData(), tiles)) continue;
        TryFillKapPosition(*kap);
        Leave(*kap, *kap->Target(), REMOVE_TIME);
    }
    if (availableAnimalData.empty()) HideArrows(ARROWS_TIME);
}

void KapsController::RespawnKaps(const Tiles::TileList<Tiles::TileBase>& tiles,
                                 std::optional<Collection::AnimalDataList> animals) {
    if (animals) animalDataList = std::move(*animals);
    for (const auto& kap : std::exchange(spawnedKaps, {})) OnKapRemoved(*kap);
    availableAnimalData = animalDataList;
    std::erase_if(availableAnimalData, [&](const auto& animal) {
        return !IsKapNecessary(*animal, tiles) || IsOnBoard(*animal, tiles) ||
               (draggedKap && draggedKap->Animal() == animal);
    });
    SpawnKaps();
    if (!availableAnimalData.empty()) ShowArrows(ARROWS_TIME, 0);
}

bool KapsController::HasKaps() const {
    return !spawnedKaps.empty() || !availableAnimalData.empty() || draggedKap;
}

bool KapsController::HasAnimalData(const Collection::AnimalData& animal) const {
    return std::ranges::any_of(spawnedKaps, [&](const auto& kap) { return &kap->AnimalData() == &animal; }) ||
           std::ranges::any_of(availableAnimalData, [&](const auto& each) { return each.Get() == &animal; });
}

WorldKap& KapsController::GetWorldKap() {
    const auto idle = std::ranges::find_if(worldKapsPool, [](const auto& kap) { return kap->IsAvailable(); });
    if (idle != worldKapsPool.end()) return **idle;
    return *worldKapsPool.emplace_back(engine::Instantiate(*worldKapPrefab));
}

bool KapsController::AnyKapsBeingPlaced() const {
    return std::ranges::any_of(worldKapsPool, [](const auto& kap) { return kap->IsBeingPlaced(); });
}

// --- tutorials -----------------------------------------------------------------------------------------

TutorialController* KapsController::ActiveTutorial() const {
    return tutorialController && tutorialController->IsTutorialActive() ? tutorialController.Get() : nullptr;
}

void KapsController::SetAsTutorialObject(TutorialController& newTutorialController) {
    tutorialController = newTutorialController;
    for (const auto& image : images) image->material = newTutorialController.SpriteOverlayMaterial();
    for (const auto& kap : spawnedKaps) kap->SetAsTutorialObject(newTutorialController);
}

void KapsController::RemoveAsTutorialObject() {
    for (const auto& image : images) image->material = nullptr;
    for (const auto& kap : spawnedKaps) kap->RemoveAsTutorialObject();
}

}
