#include "tessary/dollhouse/animals/DollhouseAnimalController.h"

#include <algorithm>
#include <glm/common.hpp>
#include <numeric>

#include "engine/drawing/Camera.h"
#include "engine/log/Log.h"
#include "engine/time/Random.h"
#include "tessary/analytics/OnboardingAnalytics.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/animals/states/AnimalStates.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/kaps/DollhouseKap.h"
#include "tessary/dollhouse/rules/RoomModel.h"
#include "tessary/effects/VfxPools.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"

namespace Tessary::Dollhouse {

using Collection::AnimalDataList;
using Collection::AnimalManager;
using Collection::UnhatchedAnimalsData;
using engine::Random;

namespace {

const engine::Registered<DollhouseAnimalController> registered{"DollhouseAnimalController"};

/// Kaps fly before everything in the house.
constexpr int KAP_ORDER = 10;

AnimalDataList HatchedAndClaimedAnimals() {
    AnimalDataList animals = AnimalManager::Instance->GetAllUnlockedAnimalsData(true);
    std::erase_if(animals, [](const auto& animal) {
        return UnhatchedAnimalsData::IsAnimalUnhatched(*animal) ||
               UnhatchedAnimalsData::IsAnimalUnclaimed(*animal);
    });
    return animals;
}

bool IsStandingOutside(const DollhouseAnimal& animal) {
    const AnimalState state = animal.CurrentState();
    const bool isStanding = state <= AnimalState::WalkOnGround || state == AnimalState::Happy;
    return isStanding && animal.Object().IsActive() && animal.House().IsOnTheGround(animal.Position());
}

}

void DollhouseAnimalController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("dollhouseController", dollhouseController);
    field("animalPrefab", animalPrefab);
    field("kapPrefab", kapPrefab);
    field("animalVfxPool", animalVfxPool);
    field("maxAnimalsCount", maxAnimalsCount);
    field("groundSpawnTopPos", groundSpawnTopPos);
}

// --- who is there ------------------------------------------------------------------------------------

void DollhouseAnimalController::LoadAnimals() {
    AnimalDataList loaded = HatchedAndClaimedAnimals();
    // When there are too many, each has its turn.
    Random::Shuffle(loaded);
    loaded.resize(std::min(loaded.size(), static_cast<std::size_t>(maxAnimalsCount)));

    const auto rooms = dollhouseController->UnlockedRooms();
    const int capacity = std::accumulate(rooms.begin(), rooms.end(), 0, [](int sum, const RoomModel* room) {
        return sum + room->TargetAnimalCount();
    });
    const bool hasSpaceForAll = static_cast<int>(loaded.size()) < capacity;
    for (const auto& animal : loaded) {
        RoomModel* const room = TryGetRandomRoomToSpawnAnimalIn(hasSpaceForAll);
        SpawnAnimal(animal, room, room ? std::nullopt : dollhouseController->TryGetRandomPointOnGround());
    }
}

AnimalDataList DollhouseAnimalController::GetUnhatchedAnimalData() {
    AnimalDataList animals = AnimalManager::Instance->GetAllUnlockedAnimalsData(false);
    std::erase_if(animals,
                  [](const auto& animal) { return !UnhatchedAnimalsData::IsAnimalUnhatched(*animal); });
    return animals;
}

DollhouseAnimal& DollhouseAnimalController::SpawnAnimal(const Asset<Collection::AnimalData>& data,
                                                        RoomModel* room, std::optional<vec3> place) {
    DollhouseAnimal& animal = engine::Instantiate(*animalPrefab, &Object());
    animal.SetUpAnimal(data, MakeAnimalStates(animal), room, place);
    animals.emplace_back(animal);
    return animal;
}

DollhouseAnimal* DollhouseAnimalController::TryGetAnimal(const std::string& animalKey) const {
    const auto found =
        std::ranges::find_if(animals, [&](const auto& animal) { return animal->AnimalKey() == animalKey; });
    return found == animals.end() ? nullptr : found->Get();
}

void DollhouseAnimalController::Remove(DollhouseAnimal& animal) {
    std::erase(animals, &animal);
    animal.Leave();
}

void DollhouseAnimalController::TryRemoveOldestAnimal(const DollhouseAnimal& newcomer) {
    if (static_cast<int>(animals.size()) <= maxAnimalsCount) return;
    for (const bool mayBeVisible : {false, true}) {
        for (const auto& animal : animals) {
            // Those whose kap is on its way are hidden.
            if (animal == &newcomer || !animal->Object().IsActive()) continue;
            if ((mayBeVisible || !animal->IsVisible()) && animal->TryMakeNotBusy()) return Remove(*animal);
        }
    }
}

// --- rooms -------------------------------------------------------------------------------------------

int DollhouseAnimalController::CountAnimalsIn(const RoomModel& room) const {
    return static_cast<int>(
        std::ranges::count_if(animals, [&](const auto& animal) { return animal->TargetRoom == &room; }));
}

RoomModel* DollhouseAnimalController::TryGetRandomRoomToSpawnAnimalIn(bool randomizeRoomOrder) const {
    auto rooms = dollhouseController->UnlockedRooms();
    if (randomizeRoomOrder) Random::Shuffle(rooms);
    const auto found = std::ranges::find_if(
        rooms, [this](const RoomModel* room) { return CountAnimalsIn(*room) < room->TargetAnimalCount(); });
    return found == rooms.end() ? nullptr : *found;
}

// --- others join them --------------------------------------------------------------------------------

bool DollhouseAnimalController::IsSummoningAnimal() const {
    return std::ranges::any_of(animals, [](const auto& animal) { return !animal->Object().IsActive(); });
}

void DollhouseAnimalController::SpawnAnimalFromKap(const std::string& animalKey, std::optional<vec2> eggsX) {
    DollhouseAnimal* called = TryGetAnimal(animalKey);
    if (called && !called->TryMakeNotBusy())
        return engine::Log::Info("Can't spawn animal because it's busy!");
    if (!called) called = &SpawnAnimal(AnimalManager::Instance->GetAnimal(animalKey), nullptr);
    called->PrepareForSpawning();

    RoomModel* const room = eggsX ? nullptr : TryGetRandomRoomToSpawnAnimalIn(false);
    DollhouseKap::Fall fall{.animalKey = animalKey};
    if (room) {
        const vec3 centre = room->GetCenterPosition();
        fall.landing = {centre.x, dollhouseController->FloorOf(*room)->bottomPos,
                        dollhouseController->AnimalHouseZPos()};
        fall.cameraTarget = centre;
    } else {
        fall.landing = GetLandingOnGround(eggsX);
        if (!eggsX) fall.cameraTarget = fall.landing;
    }

    Ref<DollhouseKap>& kap = summonedAnimalKaps[animalKey];
    if (kap) kap->Object().DestroyNow();
    kap = engine::Instantiate(*kapPrefab, &Object());
    kap->SetSortingOrder(KAP_ORDER);

    fall.onKapMoved = {this, [kap] { kap->SetSortingOrder(0); }};
    fall.onAnimalRevealed = {this, [this, animal = Ref(called), place = fall.landing, room = Ref(room)] {
                                 animal->Object().SetPosition(place);
                                 animal->SpawnInRoom(room.Get());
                                 if (!IsSummoningAnimal()) dollhouseController->EnableInput();
                             }};
    fall.onKapDisappeared = {this, [this, animalKey] {
                                 summonedAnimalKaps.at(animalKey)->Object().Destroy();
                                 summonedAnimalKaps.erase(animalKey);
                             }};
    dollhouseController->DisableInput();
    kap->FallIntoDollhouse(dollhouseController->CameraController(), std::move(fall));
    TryRemoveOldestAnimal(*called);
}

vec3 DollhouseAnimalController::GetLandingOnGround(std::optional<vec2> eggsX) const {
    /// The pool may be in the way.
    constexpr float FAR_ENOUGH = 5;
    float x = dollhouseController->CameraController().GetCamera().Object().Position().x;
    if (eggsX && eggsX->x <= x && x <= eggsX->y) x = x - eggsX->x < eggsX->y - x ? eggsX->x : eggsX->y;
    const vec3 place{x, groundSpawnTopPos, dollhouseController->GetZFromY(groundSpawnTopPos)};
    const vec3 walkable = dollhouseController->GroundMesh().Nearest(place, FAR_ENOUGH).value_or(place);
    return dollhouseController->GetFixedPositionOnTheGround(walkable);
}

void DollhouseAnimalController::SpawnNewAnimalOnGround(const std::string& animalKey, vec3 position) {
    // Another piece of an animal that lives here brings it back into an egg.
    if (DollhouseAnimal* old = TryGetAnimal(animalKey)) Remove(*old);
    const AnimalManager& manager = *AnimalManager::Instance;
    DollhouseAnimal& animal = SpawnAnimal(manager.GetAnimal(animalKey), nullptr,
                                          dollhouseController->GetFixedPositionOnTheGround(position));
    animal.SpawnInRoom(nullptr);
    TryRemoveOldestAnimal(animal);
    OnAnimalHatched(animal);

    UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(animalKey);
    if (!manager.IsAnimalIAP(animalKey)) Shared::CollageUnlockAnimalData::AddCollageUnlockReady(animalKey);
    const auto hatched = manager.GetAllUnlockedAnimalKeys().size() - GetUnhatchedAnimalData().size();
    Analytics::OnboardingAnalytics::TrackHatchedEgg(static_cast<int>(hatched));
}

// --- eggs and joy ------------------------------------------------------------------------------------

void DollhouseAnimalController::MakeRoomForEggs() {
    TryToPlaceSomeAnimalsInsideDollhouse();
    AdjustAnimalPositionsOnGround();
}

void DollhouseAnimalController::TryToPlaceSomeAnimalsInsideDollhouse() {
    constexpr float SHARE = 0.7f;
    auto outside = animals;
    std::erase_if(outside, [](const auto& animal) { return !IsStandingOutside(*animal); });
    Random::Shuffle(outside);
    const int count = engine::RoundToEven(static_cast<float>(outside.size()) * SHARE);
    for (int i = 0; i < count; ++i) {
        RoomModel* const room = TryGetRandomRoomToSpawnAnimalIn(true);
        if (!room) return;
        outside[static_cast<std::size_t>(i)]->PlaceInRoom(*room);
    }
}

void DollhouseAnimalController::AdjustAnimalPositionsOnGround() {
    for (const auto& animal : animals) {
        const bool isInTheWay = IsStandingOutside(*animal) &&
                                dollhouseController->IsInsideProhibitedBounds(vec2(animal->Position()));
        const auto place = isInTheWay ? dollhouseController->TryGetRandomPointOnGround() : std::nullopt;
        if (!place) continue;
        animal->SetState(AnimalState::Idle);
        animal->Object().SetPosition(dollhouseController->GetFixedPositionOnTheGround(*place));
    }
}

void DollhouseAnimalController::TrySetHappyState() {
    for (const auto& animal : animals) animal->TrySetState(AnimalState::Happy);
}

const DollhouseAnimal* DollhouseAnimalController::TryGetNeighbour(const DollhouseAnimal& animal) const {
    constexpr vec2 REACH{2.2f, 0.5f};
    const DollhouseAnimal* nearest = nullptr;
    float least = REACH.x;
    for (const auto& other : animals) {
        const vec3 way = glm::abs(other->Position() - animal.Position());
        if (other == &animal || way.x >= least || way.y > REACH.y || !other->Object().IsActive()) continue;
        nearest = other.Get();
        least = way.x;
    }
    return nearest;
}

}
