#include "tessary/rooms/RoomUnlockSettings.h"

#include <algorithm>

namespace Tessary::Rooms {

void RoomUnlockSettings::Fields(engine::FieldVisitor& field) {
    field("roomType", roomType);
    field("isUnlockedByDefault", isUnlockedByDefault);
    field("animalCountToUnlock", animalCountToUnlock);
}

void RoomUnlockSettings::Init(AnimalKeys newPrevAnimals, AnimalKeys newCurrentAnimals, int startCount,
                              bool areAllUnlocked) {
    prevAnimals = std::move(newPrevAnimals);
    currentAnimals = std::move(newCurrentAnimals);
    startAnimalCountToUnlock = startCount;
    isUnlockedForDeveloper = areAllUnlocked;
    prevLeftAnimalCountToUnlock = GetLeftAnimalCountToUnlock(Count(prevAnimals));
    leftAnimalCountToUnlock = GetLeftAnimalCountToUnlock(Count(currentAnimals));
}

void RoomUnlockSettings::UpdatePrevToCurrent(AnimalKeys newPrevAnimals, AnimalKeys newCurrentAnimals) {
    prevAnimals = std::move(newPrevAnimals);
    currentAnimals = std::move(newCurrentAnimals);
    prevLeftAnimalCountToUnlock = leftAnimalCountToUnlock;
}

int RoomUnlockSettings::GetLeftAnimalCountToUnlock(int animalCount) const {
    return std::max(0, startAnimalCountToUnlock + animalCountToUnlock - animalCount);
}

const std::string& RoomUnlockSettings::GetPrevAnimalKey(int index) const {
    return prevAnimals->at(startAnimalCountToUnlock + index);
}

std::vector<std::string> RoomUnlockSettings::GetNewAnimals() const {
    std::vector<std::string> newAnimals;
    for (int i = startAnimalCountToUnlock; i < Count(currentAnimals); ++i) {
        if (static_cast<int>(newAnimals.size()) >= prevLeftAnimalCountToUnlock) break;
        const std::string& key = (*currentAnimals)[i];
        if (std::ranges::count(*prevAnimals, key) == 0) newAnimals.push_back(key);
    }
    return newAnimals;
}

}
