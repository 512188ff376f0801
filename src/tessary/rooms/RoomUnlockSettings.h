#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/authored/Fields.h"
#include "tessary/shared/world/DollhouseRoomType.h"

namespace Tessary::Rooms {

/// Full keys of animals, in the order in which they came.
using AnimalKeys = std::shared_ptr<const std::vector<std::string>>;

/// How far one room is from opening. Rooms fill one after another: an animal counts for this one when those
/// before it have all of theirs. Beside the present state it knows the one that the player has seen.
class RoomUnlockSettings {
public:
    DollhouseRoomType RoomType() const { return roomType; }
    /// Or because a developer opened them all.
    bool IsUnlockedByDefault() const { return isUnlockedByDefault || isUnlockedForDeveloper; }
    int AnimalCountToUnlock() const { return animalCountToUnlock; }
    int PrevLeftAnimalCountToUnlock() const { return prevLeftAnimalCountToUnlock; }
    int LeftAnimalCountToUnlock() const { return leftAnimalCountToUnlock; }

    bool IsUnlocked() const { return IsRoomUnlocked(leftAnimalCountToUnlock); }
    bool WasUnlocked() const { return IsRoomUnlocked(prevLeftAnimalCountToUnlock); }
    /// The rooms before it have all their animals.
    bool IsUnlockInProgress() const { return Count(currentAnimals) >= startAnimalCountToUnlock; }
    bool WasUnlockInProgress() const { return Count(prevAnimals) >= startAnimalCountToUnlock; }
    bool ShowProgressBar() const { return Count(currentAnimals) > startAnimalCountToUnlock; }
    bool ShowProgressBarPreviously() const { return Count(prevAnimals) > startAnimalCountToUnlock; }

    bool IsRoomUnlocked(int leftCount) const { return IsUnlockedByDefault() || leftCount <= 0; }
    /// Of this room, if the player had so many animals in all.
    int GetLeftAnimalCountToUnlock(int animalCount) const;
    /// The one that filled the room's place `index` when the player last looked.
    const std::string& GetPrevAnimalKey(int index) const;
    /// Those that have come for this room since.
    std::vector<std::string> GetNewAnimals() const;

    /// `startCount` is what the rooms before it need together.
    void Init(AnimalKeys newPrevAnimals, AnimalKeys newCurrentAnimals, int startCount, bool areAllUnlocked);
    /// The player has seen the present state.
    void UpdatePrevToCurrent(AnimalKeys newPrevAnimals, AnimalKeys newCurrentAnimals);

    void Fields(engine::FieldVisitor& field);

private:
    static int Count(const AnimalKeys& keys) { return keys ? static_cast<int>(keys->size()) : 0; }

    DollhouseRoomType roomType = DollhouseRoomType::ColorRoom;
    bool isUnlockedByDefault = false;
    int animalCountToUnlock = 0;

    bool isUnlockedForDeveloper = false;
    AnimalKeys prevAnimals;
    AnimalKeys currentAnimals;
    int startAnimalCountToUnlock = 0;
    int prevLeftAnimalCountToUnlock = 0;
    int leftAnimalCountToUnlock = 0;
};

}
