#include "tessary/rooms/RoomUnlockController.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/time/Random.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/debugging/TessaryDebugTab.h"

using Tessary::Collection::AnimalManager;
using Tessary::Collection::UnhatchedAnimalsData;
using Tessary::Debugging::TessaryDebugTab;

namespace Tessary::Rooms {

namespace {

const engine::Registered<RoomUnlockController> registered{"RoomUnlockController"};

/// Its name.
Quillory::Saved<std::string> lastRoom{std::string(RoomUnlockController::LAST_UNLOCKED_ROOM_SAVED_DATA_KEY)};
Quillory::Saved<int> lastRoomUsedCount{
    std::string(RoomUnlockController::LAST_UNLOCKED_ROOM_USED_COUNT_SAVED_DATA_KEY)};

/// Those that live in the house.
AnimalKeys GetCountedAnimals() {
    std::vector<std::string> keys = AnimalManager::Instance->GetAllUnlockedAnimalKeys();
    std::erase_if(keys, [](const std::string& key) {
        return UnhatchedAnimalsData::IsAnimalUnhatched(key) || UnhatchedAnimalsData::IsAnimalUnclaimed(key);
    });
    return std::make_shared<const std::vector<std::string>>(std::move(keys));
}

}

void RoomUnlockController::Fields(engine::FieldVisitor& field) {
    Singleton::Fields(field);
    field("rooms", rooms);
}

void RoomUnlockController::OnEnable() {
    Listen(TessaryDebugTab::OnAllRoomsUnlocked, &RoomUnlockController::OnAllRoomsUnlocked);
}

void RoomUnlockController::Initialize() {
    Init(true, TessaryDebugTab::IsAllRoomsUnlocked());
}

RoomUnlockController::News RoomUnlockController::Reinitialize() {
    return Init(false, TessaryDebugTab::IsAllRoomsUnlocked());
}

void RoomUnlockController::OnAllRoomsUnlocked(bool value) {
    Init(false, value);
    OnRoomUnlockSettingsChanged();
}

RoomUnlockController::News RoomUnlockController::Init(bool firstTime, bool areAllUnlocked) {
    News news;
    unlockedAnimals = GetCountedAnimals();
    if (firstTime) prevUnlockedAnimals = unlockedAnimals;

    int startCount = 0;
    std::optional<DollhouseRoomType> lastOpen;
    for (RoomUnlockSettings& room : rooms) {
        const bool wasOpen = room.WasUnlocked();
        room.Init(prevUnlockedAnimals, unlockedAnimals, startCount, areAllUnlocked);
        if (room.IsUnlocked()) {
            lastOpen = room.RoomType();
            if (!wasOpen) {
                news.hasNewRoomToUnlock = true;
                SetLastUnlockedRoom(room.RoomType(), 0);
            }
        }
        startCount += room.AnimalCountToUnlock();
    }
    news.hasNewUnlockedAnimals = unlockedAnimals->size() > prevUnlockedAnimals->size();
    RepairLastUnlockedRoom(lastOpen);
    return news;
}

void RoomUnlockController::RepairLastUnlockedRoom(std::optional<DollhouseRoomType> lastOpen) {
    if (lastOpen && !lastRoom.IsSaved()) return SetLastUnlockedRoom(*lastOpen, 0);
    const DollhouseRoomType last = GetLastUnlockedRoom();
    if (lastOpen && *lastOpen != last && IsRoomLocked(last))
        SetLastUnlockedRoom(*lastOpen, LAST_UNLOCKED_ROOM_PREFERRED_USED_COUNT);
}

void RoomUnlockController::Save() {
    prevUnlockedAnimals = unlockedAnimals;
    for (RoomUnlockSettings& room : rooms) room.UpdatePrevToCurrent(prevUnlockedAnimals, unlockedAnimals);
}

// --- rooms ---------------------------------------------------------------------------------------

std::optional<DollhouseRoomType> RoomUnlockController::TryGetNextRoomToUnlock() const {
    const auto next = std::ranges::find(rooms, false, &RoomUnlockSettings::IsUnlocked);
    return next == rooms.end() ? std::nullopt : std::optional(next->RoomType());
}

int RoomUnlockController::GetUnlockedRoomCount() const {
    return static_cast<int>(std::ranges::count(rooms, true, &RoomUnlockSettings::IsUnlocked));
}

const RoomUnlockSettings* RoomUnlockController::TryGetRoomUnlockSettings(DollhouseRoomType roomType) const {
    const auto room = std::ranges::find(rooms, roomType, &RoomUnlockSettings::RoomType);
    return room == rooms.end() ? nullptr : &*room;
}

bool RoomUnlockController::IsRoomLocked(DollhouseRoomType roomType) const {
    const RoomUnlockSettings* room = TryGetRoomUnlockSettings(roomType);
    return !room || !room->IsUnlocked();
}

// --- the theme of hex levels ---------------------------------------------------------------------

RoomUnlockController::Theme RoomUnlockController::GetRoomType() const {
    const DollhouseRoomType last = GetLastUnlockedRoom();
    if (GetLastUnlockedRoomUsedCount() < LAST_UNLOCKED_ROOM_PREFERRED_USED_COUNT) return {last, false};
    std::vector<DollhouseRoomType> open;
    for (const RoomUnlockSettings& room : rooms)
        if (room.IsUnlocked()) open.push_back(room.RoomType());
    return {open.empty() ? last : engine::Random::Pick(open), true};
}

void RoomUnlockController::IncrementLastUnlockedRoomUseCount() {
    const int count = GetLastUnlockedRoomUsedCount() + 1;
    if (count <= LAST_UNLOCKED_ROOM_PREFERRED_USED_COUNT) SetLastUnlockedRoomUsedCount(count);
}

DollhouseRoomType RoomUnlockController::GetLastUnlockedRoom() {
    if (const auto room = engine::ValueOf<DollhouseRoomType>(lastRoom.Get())) return *room;
    engine::Log::Warning("Unable to parse " + lastRoom.Get() +
                         " to Tessary.Dollhouse.Rooms.DollhouseRoomType!");
    return DollhouseRoomType::ColorRoom;
}

void RoomUnlockController::SetLastUnlockedRoom(DollhouseRoomType roomType, int usedCount) {
    lastRoom = std::string(engine::NameOf(roomType));
    SetLastUnlockedRoomUsedCount(usedCount);
}

int RoomUnlockController::GetLastUnlockedRoomUsedCount() {
    return lastRoomUsedCount;
}

void RoomUnlockController::SetLastUnlockedRoomUsedCount(int usedCount) {
    lastRoomUsedCount = usedCount;
}

}
