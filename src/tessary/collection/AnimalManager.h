#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "tessary/collection/AnimalData.h"
#include "tessary/collection/SavedKeys.h"
#include "tessary/shared/objects/Singleton.h"

namespace engine {
class Sprite;
}

namespace Tessary::Collection {

class AnimalDataManager;
class AnimalSkeletonData;

/// All animals and what this player has of each. Animals are named by their full keys, "Pompkins/Bo". Every
/// change is saved at once, unless an operation says otherwise.
class AnimalManager : public Shared::Singleton<AnimalManager> {
public:
    static constexpr std::string_view UNLOCKED_ANIMAL_SAVEDATA_KEY = "UnlockedAnimals";

    /// The last piece of this animal has come.
    Event<const std::string&> AnimalBecameAvailableEvent;

    /// After the saved data was brought up to date, before the reward manager.
    void Initialize(bool isFirstLaunch);
    /// Gives the player those that everybody has and that are missing.
    void UnlockIAPAnimals();

    // --- progress -------------------------------------------------------------------------------------
    static std::string AnimalDataKey(std::string_view fullKey);
    void LoadAnimalRuntimeData(AnimalData& animal) const;
    void SaveAnimalRuntimeData(const AnimalData& animal) const;
    void SaveAllAnimalRuntimeData() const;
    void LoadUnlockedAnimalKeys() { unlockedAnimalKeys.Load(); }
    void SaveUnlockedAnimalKeys() const { unlockedAnimalKeys.Save(); }

    void UnlockInitialAnimals();
    /// It then waits for its egg to hatch.
    void UnlockAnimal(const std::string& fullKey);
    /// Unlocks it with the last piece.
    void IncreaseCollectedPieces(const std::string& fullKey, int amount);
    /// Only until the end of the run, so that the pieces can be given again one by one: nothing is saved.
    void ReduceCollectedPieces(const std::string& fullKey, int amount);
    void OverrideAnimalRequiredPieces(const std::string& fullKey, int requiredPieces);
    /// The player has no animal any more.
    void ResetAnimalData();

    // --- look-ups ------------------------------------------------------------------------------------
    const std::vector<std::string>& InitialAnimalKeys() const { return initialAnimalKeys; }
    /// Nothing for an unknown key.
    Asset<AnimalData> GetAnimal(std::string_view fullKey) const;
    static AnimalSpeciesType GetSpeciesType(std::string_view fullKey);
    bool IsAnimalUnlocked(std::string_view fullKey) const { return unlockedAnimalKeys.Contains(fullKey); }
    bool IsAnimalIAP(std::string_view fullKey) const;

    /// In the order in which they were unlocked.
    std::vector<std::string> GetAllUnlockedAnimalKeys() const { return unlockedAnimalKeys.All(); }
    AnimalDataList GetAllUnlockedAnimals() const { return GetAnimalsData(unlockedAnimalKeys.All()); }
    AnimalDataList GetAllUnlockedAnimalsData(bool randomizeOrder) const;
    /// Complete, but not unlocked yet.
    AnimalDataList GetAllUnlockReadyAnimals() const;
    /// In the order in which they were authored.
    const AnimalDataList& GetAllAnimalsData() const;
    /// At most so many, in a random order.
    AnimalDataList GetRandomAnimalsData(int count) const;
    AnimalDataList GetUnlockedAnimalsData(int count) const;
    AnimalDataList GetIAPAnimalsData() const;
    /// Unknown keys are left out.
    AnimalDataList GetAnimalsData(const std::vector<std::string>& fullKeys) const;

    // --- looks ----------------------------------------------------------------------------------------
    /// Nothing for an unknown species.
    Asset<AnimalSkeletonData> GetSkeletonData(std::string_view fullKey) const;
    Asset<AnimalSkeletonData> GetSpeciesSkeletonData(AnimalSpeciesType species) const;
    /// What it wears, in its species' skeleton.
    std::string GetAnimalSkinName(std::string_view fullKey) const;
    static std::string GetAnimalSkinName(const AnimalData& animal);
    /// For one, two or seven colours; nothing for any other number.
    Asset<engine::Sprite> GetKapBackSprite(std::string_view fullKey) const;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    /// An unknown key is logged and gives nothing.
    AnimalData* FindToChange(std::string_view fullKey) const;

    /// Every player starts with them.
    std::vector<std::string> initialAnimalKeys;
    Asset<AnimalDataManager> animalDataManager;
    std::vector<Asset<AnimalSkeletonData>> animalSkeletons;
    std::vector<Asset<engine::Sprite>> kapBackSprites;

    SavedKeys unlockedAnimalKeys{UNLOCKED_ANIMAL_SAVEDATA_KEY};
};

}
