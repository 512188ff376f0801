#include "tessary/dollhouse/DollhouseController.h"

#include <algorithm>

#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/dollhouse/animals/DollhouseAnimalController.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/eggs/DollhouseEggController.h"
#include "tessary/dollhouse/items/pool/DollhousePool.h"
#include "tessary/dollhouse/items/pool/DollhousePoolArea.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/dollhouse/overlay/popups/RoomUnlockPopup.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"
#include "tessary/dollhouse/tutorial/DollhouseTutorialController.h"
#include "tessary/rooms/RoomUnlockController.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/transitions/SceneTransitionManager.h"

using Tessary::Rooms::RoomUnlockController;
using Tessary::Shared::SceneTransitionManager;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseController> registered{"DollhouseController"};

constexpr float BUTTON_APPEAR_TIME = 0.3f;
constexpr float DEFAULT_ZOOM_TIME = 1;
/// The loading screen uncovers the house.
constexpr float APPEAR_TIME = 0.5f;
/// Eggs are looked at from near by, if they are not too many.
constexpr float EGG_ZOOM_FRACTION = 0.05f;
constexpr float DELAY_BEFORE_ROOMS = 1;
/// Coins or stars cover the top of the screen.
constexpr float OFFSET_UNDER_BARS = 3;
/// A kap comes down at least so far beside the eggs.
constexpr float DISTANCE_TO_EGGS = 5;

bool IsUncovering() {
    return SceneTransitionManager::Instance && SceneTransitionManager::Instance->IsTransitioning();
}

}

void DollhouseController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    HouseModel::Fields(field);
    field("cameraController", cameraController);
    field("canvas", canvas);
    field("tutorialController", tutorialController);
    field("animalController", animalController);
    field("eggController", eggController);
    field("poolArea", poolArea);
}

void DollhouseController::OnWake() {
    MeasureRooms();
    for (DollhouseRoom* room : Rooms()) {
        Listen(room->OnLockedRoomClicked, [this, room] { OnLockedRoomClicked(*room); });
        Listen(cameraController->OnEnableRoomEnterButton, [room](bool on) { room->EnableEnterButton(on); });
    }
}

void DollhouseController::OnEnable() {
    Listen(RoomUnlockController::OnRoomUnlockSettingsChanged,
           &DollhouseController::OnRoomUnlockSettingsChanged);
    Listen(eggController->OnSpawnAnimal, &DollhouseController::OnEggHatched);
}

vec2 DollhouseController::CameraYBounds() const {
    return cameraController->YBounds();
}

std::vector<ItemModel*> DollhouseController::ItemsOutside() const {
    return poolArea->Items().Usable();
}

Dollhouse::Water& DollhouseController::Water() const {
    return poolArea->Pool();
}

bool DollhouseController::IsHatchingEggs() const {
    return eggController->IsHatching();
}

// --- what is new -------------------------------------------------------------------------------------------

void DollhouseController::Init() {
    isBusy = true;
    DisableInput();
    canvas->HideUI(0);
    for (DollhouseRoom* room : Rooms()) room->Init();
    UpdateCameraZoomCenterPos();
    // The animals that live here make room for the eggs, so these come first.
    LayEggs(DollhouseAnimalController::GetUnhatchedAnimalData());
    animalController->LoadAnimals();
    news = Run(PlayEntrance());
}

void DollhouseController::CheckForNewThings() {
    if (engine::IsRunning(news)) {
        hasMoreNews = true;
        return;
    }
    if (const auto eggs = DollhouseAnimalController::GetUnhatchedAnimalData(); eggs.empty()) {
        news = Run(PlayNewRooms());
    } else {
        isBusy = true;
        DisableInput();
        canvas->HideUI(0);
        LayEggs(eggs);
        animalController->MakeRoomForEggs();
        news = Run(PlayNewAnimals());
    }
}

Routine DollhouseController::PlayEntrance() {
    const bool isFirstLook = !std::exchange(alreadyZoomedIn, true);
    const float zoomTime = isFirstLook ? DEFAULT_ZOOM_TIME : 0;
    float buttonTime = BUTTON_APPEAR_TIME;
    if (eggController->HasEggs()) {
        const float delay = zoomTime + (IsUncovering() ? APPEAR_TIME : 0);
        co_await HatchEggs(delay, delay);
    } else {
        co_await ShowWholeHouse(zoomTime);
        if (!isFirstLook) buttonTime = 0;
        // A room whose opening was interrupted last time.
        co_await ShowNewRooms(0, DEFAULT_ZOOM_TIME);
    }
    EndNews(buttonTime);
}

Routine DollhouseController::PlayNewAnimals() {
    co_await HatchEggs(0, IsUncovering() ? DEFAULT_ZOOM_TIME : 0);
    EndNews(BUTTON_APPEAR_TIME);
}

Routine DollhouseController::PlayNewRooms() {
    co_await ShowNewRooms(0, 0);
    LookForMore();
}

Routine DollhouseController::HatchEggs(float zoomTime, float delay) {
    const float forAll = cameraController->FractionForWidth(eggController->Bounds().size.x);
    cameraController->ZoomTo(eggController->ZoomPos(), zoomTime, std::max(EGG_ZOOM_FRACTION, forAll));
    engine::Answer<> hatched;
    eggController->PlayHatchSequence(delay, hatched);
    co_await hatched;
    co_await ShowNewRooms(DELAY_BEFORE_ROOMS, DEFAULT_ZOOM_TIME);
    SetProhibitedBounds({});
    co_await ShowWholeHouse(DEFAULT_ZOOM_TIME);
}

Routine DollhouseController::ShowWholeHouse(float zoomTime) {
    engine::Answer<> arrived;
    cameraController->ZoomTo(cameraController->ZoomCenterPos, zoomTime,
                             cameraController->ZoomFractionToEnableButton(),
                             DollhouseCameraController::DEFAULT_EASE, arrived);
    co_await arrived;
}

Routine DollhouseController::ShowNewRooms(float delay, float zoomTime) {
    RoomUnlockController::Instance->Reinitialize();
    std::vector<DollhouseRoom*> changed = Rooms();
    std::erase_if(changed, [](const DollhouseRoom* room) { return !room->ShouldUpdateProgress(); });
    std::ranges::stable_sort(changed, {}, &DollhouseRoom::RoomType);
    if (changed.empty()) co_return;

    vec3 centre = GetZoomCenterPos(changed);
    if (canvas->IsCoinsOrStarBarShown()) centre.y += OFFSET_UNDER_BARS;
    cameraController->ZoomTo(centre, zoomTime, cameraController->ZoomFractionToEnableButton());
    co_await Seconds(delay);
    for (DollhouseRoom* room : changed) {
        engine::Answer<> shown;
        room->UpdateProgress(shown);
        co_await shown;
        animalController->TrySetHappyState();
    }
    RoomUnlockController::Instance->Save();
    UpdateCameraZoomCenterPos();
}

void DollhouseController::EndNews(float buttonTime) {
    tutorialController->TrySkipNextTutorial();
    isBusy = false;
    EnableInput();
    canvas->ShowUI(buttonTime);
    tutorialController->TrySetNextTutorial(buttonTime);
    LookForMore();
}

void DollhouseController::LookForMore() {
    news = {};
    if (std::exchange(hasMoreNews, false)) CheckForNewThings();
}

// --- eggs and kaps -----------------------------------------------------------------------------------------

void DollhouseController::LayEggs(const Collection::AnimalDataList& unhatchedAnimals) {
    if (unhatchedAnimals.empty()) return;
    eggController->Init(unhatchedAnimals);
    SetProhibitedBounds(eggController->Bounds());
}

void DollhouseController::OnEggHatched(const std::string& animalKey, vec3 position) {
    animalController->SpawnNewAnimalOnGround(animalKey, position);
    canvas->UpdateAnimal(animalKey);
}

void DollhouseController::SpawnAnimalFromKap(const std::string& animalKey) {
    std::optional<vec2> eggsX;
    if (eggController->HasEggs())
        eggsX = eggController->GetEggPositions() + vec2(-DISTANCE_TO_EGGS, DISTANCE_TO_EGGS);
    animalController->SpawnAnimalFromKap(animalKey, eggsX);
}

// --- rooms -------------------------------------------------------------------------------------------------

std::vector<DollhouseRoom*> DollhouseController::Rooms() const {
    std::vector<DollhouseRoom*> rooms;
    for (const DollhouseFloor& floor : floors)
        for (const DollhouseFloorRoom& place : floor.rooms)
            if (auto* room = dynamic_cast<DollhouseRoom*>(place.room.Get())) rooms.push_back(room);
    return rooms;
}

vec3 DollhouseController::GetZoomCenterPos(const std::vector<DollhouseRoom*>& shownRooms) const {
    const vec3 current = cameraController->ZoomCenterPos;
    if (shownRooms.empty()) return current;
    vec2 least(shownRooms.front()->GetCenterPosition());
    vec2 greatest = least;
    for (const DollhouseRoom* room : shownRooms) {
        least = glm::min(least, vec2(room->GetCenterPosition()));
        greatest = glm::max(greatest, vec2(room->GetCenterPosition()));
    }
    return vec3((least + greatest) * 0.5f, current.z);
}

void DollhouseController::UpdateCameraZoomCenterPos() {
    const auto next = RoomUnlockController::Instance->TryGetNextRoomToUnlock();
    std::vector<DollhouseRoom*> shown = Rooms();
    std::erase_if(shown, [&](const DollhouseRoom* room) {
        return !room->IsUnlocked() && !(next && room->RoomType() == *next);
    });
    cameraController->ZoomCenterPos = GetZoomCenterPos(shown);
}

void DollhouseController::OnRoomUnlockSettingsChanged() {
    for (DollhouseRoom* room : Rooms()) room->Init();
    UpdateCameraZoomCenterPos();
}

void DollhouseController::OnLockedRoomClicked(const DollhouseRoom& room) {
    auto& popup = *canvas->PopupsController().ShowPopup<RoomUnlockPopup>(Shared::UI::PopupType::RoomUnlock);
    popup.SetRoom(room.Object(), room.GetCenterPosition(), room.GetSize());
}

// --- fingers -----------------------------------------------------------------------------------------------

void DollhouseController::EnableInput() {
    if (isBusy) return;
    isTouchEnabled = true;
    cameraController->IsDragEnabled = true;
    OnInputStateChanged(true);
}

void DollhouseController::DisableInput() {
    isTouchEnabled = false;
    cameraController->IsDragEnabled = false;
    OnInputStateChanged(false);
}

}
