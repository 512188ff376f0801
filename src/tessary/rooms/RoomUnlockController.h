#pragma once
#include <optional>

#include "tessary/rooms/RoomUnlockSettings.h"
#include "tessary/shared/objects/Singleton.h"

namespace Tessary::Rooms {

/// Opens the dollhouse's rooms one after another as animals hatch, and chooses the room after which the next
/// hex level is themed.
class RoomUnlockController : public Shared::Singleton<RoomUnlockController> {
public:
    static constexpr std::string_view LAST_UNLOCKED_ROOM_SAVED_DATA_KEY = "LastUnlockedRoom";
    static constexpr std::string_view LAST_UNLOCKED_ROOM_USED_COUNT_SAVED_DATA_KEY =
        "LastUnlockedRoomUsedCount";
    /// So many won levels show the newest room.
    static constexpr int LAST_UNLOCKED_ROOM_PREFERRED_USED_COUNT = 5;

    /// A developer has opened all rooms, or closed them again.
    static inline Event<> OnRoomUnlockSettingsChanged;

    /// After animals and rewards. What is open then needs no celebration any more.
    void Initialize();

    struct News {
        bool hasNewRoomToUnlock = false;
        bool hasNewUnlockedAnimals = false;
    };
    /// Counts the animals again. The same news come until `Save`.
    News Reinitialize();
    /// The player has seen the news.
    void Save();

    // --- rooms ---------------------------------------------------------------------------------------
    /// Nothing when all are open.
    std::optional<DollhouseRoomType> TryGetNextRoomToUnlock() const;
    int GetUnlockedRoomCount() const;
    /// Nothing for a room that the house doesn't have.
    const RoomUnlockSettings* TryGetRoomUnlockSettings(DollhouseRoomType roomType) const;
    /// So is one that the house doesn't have.
    bool IsRoomLocked(DollhouseRoomType roomType) const;

    // --- the theme of hex levels ---------------------------------------------------------------------
    struct Theme {
        DollhouseRoomType roomType = DollhouseRoomType::ColorRoom;
        bool isRandom = false;
    };
    /// The newest room for some levels, then any open one.
    Theme GetRoomType() const;
    /// After each won level whose theme was not random.
    void IncrementLastUnlockedRoomUseCount();

    static DollhouseRoomType GetLastUnlockedRoom();
    static void SetLastUnlockedRoom(DollhouseRoomType roomType, int usedCount);
    static int GetLastUnlockedRoomUsedCount();
    static void SetLastUnlockedRoomUsedCount(int usedCount);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    News Init(bool firstTime, bool areAllUnlocked);
    void RepairLastUnlockedRoom(std::optional<DollhouseRoomType> lastOpen);
    void OnAllRoomsUnlocked(bool value);

    /// In the order in which they open.
    std::vector<RoomUnlockSettings> rooms;

    AnimalKeys unlockedAnimals;
    AnimalKeys prevUnlockedAnimals;
};

}
