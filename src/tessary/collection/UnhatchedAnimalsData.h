#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "tessary/collection/AnimalData.h"
#include "tessary/collection/SavedKeys.h"
#include "tessary/shared/objects/Singleton.h"

namespace Tessary::Collection {

/// Two lists of waiting animals, by their full keys: those whose egg has not hatched yet, and prizes of
/// complete sets that nobody has taken yet.
class UnhatchedAnimalsData : public Shared::MonoSingleton<UnhatchedAnimalsData> {
public:
    static constexpr std::string_view UNHATCHED_ANIMAL_LIST_SAVEDATA_KEY = "UnhatchedAnimalList";
    static constexpr std::string_view UNCLAIMED_ANIMAL_LIST_SAVEDATA_KEY = "UnclaimedAnimalList";

    static void AddUnhatchedAnimal(const std::string& fullKey);
    static bool IsAnimalUnhatched(const AnimalData& animal) { return IsAnimalUnhatched(animal.FullKey()); }
    static bool IsAnimalUnhatched(std::string_view fullKey);
    static int GetUnhatchedAnimalsCount();
    static bool HasAnimalsToHatch() { return GetUnhatchedAnimalsCount() > 0; }
    static std::vector<std::string> GetUnhatchedAnimals();
    static void RemoveUnhatchedAnimalFromList(const std::string& fullKey);

    static void AddUnclaimedAnimal(const std::string& fullKey);
    static bool IsAnimalUnclaimed(const AnimalData& animal) { return IsAnimalUnclaimed(animal.FullKey()); }
    static bool IsAnimalUnclaimed(std::string_view fullKey);
    static void RemoveUnclaimedAnimalFromList(const std::string& fullKey);

    bool IsUnhatched(std::string_view fullKey) const { return unhatched.Contains(fullKey); }
    bool IsUnclaimed(std::string_view fullKey) const { return unclaimed.Contains(fullKey); }

protected:
    void OnWake() override;

private:
    SavedKeys unhatched{UNHATCHED_ANIMAL_LIST_SAVEDATA_KEY};
    SavedKeys unclaimed{UNCLAIMED_ANIMAL_LIST_SAVEDATA_KEY};
};

}
