#include "tessary/collection/AnimalManager.h"

#include <algorithm>
#include <cctype>

#include "engine/drawing/Sprite.h"
#include "engine/log/Log.h"
#include "engine/text/Letters.h"
#include "engine/time/Random.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/analytics/AnalyticsWrapper.h"
#include "tessary/collection/AnimalDataManager.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/collection/UnhatchedAnimalsData.h"

using engine::Random;
using Quillory::SavedData;

namespace Tessary::Collection {

namespace {

const engine::Registered<AnimalManager> registered{"AnimalManager"};

std::string_view SpeciesName(std::string_view fullKey) {
    return fullKey.substr(0, fullKey.find('/'));
}

AnimalDataList ShuffledAtMost(AnimalDataList animals, int count) {
    Random::Shuffle(animals);
    if (static_cast<int>(animals.size()) > count) animals.resize(std::max(count, 0));
    return animals;
}

template <class Test>
AnimalDataList Where(const AnimalDataList& animals, Test test) {
    AnimalDataList found;
    std::copy_if(animals.begin(), animals.end(), std::back_inserter(found),
                 [&](const Asset<AnimalData>& animal) { return test(*animal); });
    return found;
}

}

void AnimalManager::Fields(engine::FieldVisitor& field) {
    Singleton::Fields(field);
    field("initialAnimalKeys", initialAnimalKeys);
    field("animalDataManager", animalDataManager);
    field("animalSkeletons", animalSkeletons);
    field("kapBackSprites", kapBackSprites);
}

void AnimalManager::OnWake() {
    Singleton::OnWake();
    if (IsKept() && animalDataManager) animalDataManager->Initialize();
}

void AnimalManager::Initialize(bool isFirstLaunch) {
    for (const Asset<AnimalData>& animal : GetAllAnimalsData()) LoadAnimalRuntimeData(*animal);
    if (isFirstLaunch) {
        UnlockInitialAnimals();
    } else {
        LoadUnlockedAnimalKeys();
        // Should the list be damaged, nobody moves out: each one's own record says it, too.
        for (const Asset<AnimalData>& animal : GetAllAnimalsData())
            if (animal->IsUnlocked && unlockedAnimalKeys.Add(animal->FullKey())) SaveUnlockedAnimalKeys();
    }
    UnlockIAPAnimals();
}

void AnimalManager::UnlockIAPAnimals() {
    for (const Asset<AnimalData>& animal : GetIAPAnimalsData())
        if (!IsAnimalUnlocked(animal->FullKey())) UnlockAnimal(animal->FullKey());
}

// --- progress -----------------------------------------------------------------------------------------

std::string AnimalManager::AnimalDataKey(std::string_view fullKey) {
    return "AnimalData/" + std::string(fullKey);
}

void AnimalManager::LoadAnimalRuntimeData(AnimalData& animal) const {
    animal.ReadRuntimeDataString(SavedData::GetString(AnimalDataKey(animal.FullKey()), ""));
}

void AnimalManager::SaveAnimalRuntimeData(const AnimalData& animal) const {
    SavedData::SetString(AnimalDataKey(animal.FullKey()), animal.CreateRuntimeDataString());
}

void AnimalManager::SaveAllAnimalRuntimeData() const {
    for (const Asset<AnimalData>& animal : GetAllAnimalsData()) SaveAnimalRuntimeData(*animal);
}

void AnimalManager::UnlockInitialAnimals() {
    for (const std::string& key : initialAnimalKeys) UnlockAnimal(key);
}

void AnimalManager::UnlockAnimal(const std::string& fullKey) {
    AnimalData* animal = FindToChange(fullKey);
    if (!animal) return;
    unlockedAnimalKeys.Add(fullKey);
    SaveUnlockedAnimalKeys();
    animal->SetUnlocked();
    SaveAnimalRuntimeData(*animal);
    Analytics::AnalyticsWrapper::TrackGameplayTimeGroupEventOnce(
        "Gameplay", "Characters unlocked", std::to_string(unlockedAnimalKeys.All().size()));
    UnhatchedAnimalsData::AddUnhatchedAnimal(fullKey);
}

void AnimalManager::IncreaseCollectedPieces(const std::string& fullKey, int amount) {
    AnimalData* animal = FindToChange(fullKey);
    if (!animal) return;
    // Whatever was to show them did not get to it.
    animal->ShowHeldBackPieces(animal->PiecesHeldBack);
    animal->IncreasePieceAmountCollected(amount);
    if (animal->IsUnlockable()) {
        UnlockAnimal(fullKey);
        AnimalBecameAvailableEvent(fullKey);
    } else {
        SaveAnimalRuntimeData(*animal);
    }
}

void AnimalManager::ReduceCollectedPieces(const std::string& fullKey, int amount) {
    AnimalData* animal = FindToChange(fullKey);
    if (!animal) return;
    animal->ReducePieceAmountCollected(amount);
    animal->SetUnlockedBasedOnPieces();
}

void AnimalManager::OverrideAnimalRequiredPieces(const std::string& fullKey, int requiredPieces) {
    AnimalData* animal = FindToChange(fullKey);
    if (!animal) return;
    animal->RequiredPieces = requiredPieces;
    SaveAnimalRuntimeData(*animal);
}

void AnimalManager::ResetAnimalData() {
    unlockedAnimalKeys.Clear();
    SaveUnlockedAnimalKeys();
    for (const Asset<AnimalData>& animal : GetAllAnimalsData()) animal->ResetData();
    SaveAllAnimalRuntimeData();
}

AnimalData* AnimalManager::FindToChange(std::string_view fullKey) const {
    const Asset<AnimalData> animal = GetAnimal(fullKey);
    if (!animal) engine::Log::Error("There is no animal \"" + std::string(fullKey) + "\"");
    return animal.Get();
}

// --- look-ups ----------------------------------------------------------------------------------------

Asset<AnimalData> AnimalManager::GetAnimal(std::string_view fullKey) const {
    return animalDataManager->GetAnimalData(fullKey);
}

AnimalSpeciesType AnimalManager::GetSpeciesType(std::string_view fullKey) {
    return engine::ReadArgument<AnimalSpeciesType>(SpeciesName(fullKey));
}

bool AnimalManager::IsAnimalIAP(std::string_view fullKey) const {
    const Asset<AnimalData> animal = GetAnimal(fullKey);
    return animal && animal->IsIAP;
}

const AnimalDataList& AnimalManager::GetAllAnimalsData() const {
    return animalDataManager->Animals();
}

AnimalDataList AnimalManager::GetAnimalsData(const std::vector<std::string>& fullKeys) const {
    AnimalDataList found;
    for (const std::string& key : fullKeys)
        if (const Asset<AnimalData> animal = GetAnimal(key)) found.push_back(animal);
    return found;
}

AnimalDataList AnimalManager::GetAllUnlockedAnimalsData(bool randomizeOrder) const {
    AnimalDataList animals = GetAllUnlockedAnimals();
    if (randomizeOrder) Random::Shuffle(animals);
    return animals;
}

AnimalDataList AnimalManager::GetAllUnlockReadyAnimals() const {
    return Where(GetAllAnimalsData(),
                 [](const AnimalData& animal) { return animal.IsUnlockable() && !animal.IsUnlocked; });
}

AnimalDataList AnimalManager::GetIAPAnimalsData() const {
    return Where(GetAllAnimalsData(), [](const AnimalData& animal) { return animal.IsIAP; });
}

AnimalDataList AnimalManager::GetRandomAnimalsData(int count) const {
    return ShuffledAtMost(GetAllAnimalsData(), count);
}

AnimalDataList AnimalManager::GetUnlockedAnimalsData(int count) const {
    return ShuffledAtMost(GetAllUnlockedAnimals(), count);
}

// --- looks --------------------------------------------------------------------------------------------

Asset<AnimalSkeletonData> AnimalManager::GetSkeletonData(std::string_view fullKey) const {
    const auto species = engine::ValueOf<AnimalSpeciesType>(SpeciesName(fullKey));
    return species ? GetSpeciesSkeletonData(*species) : nullptr;
}

Asset<AnimalSkeletonData> AnimalManager::GetSpeciesSkeletonData(AnimalSpeciesType species) const {
    for (const Asset<AnimalSkeletonData>& skeleton : animalSkeletons)
        if (skeleton->Species() == species) return skeleton;
    return nullptr;
}

std::string AnimalManager::GetAnimalSkinName(std::string_view fullKey) const {
    const Asset<AnimalData> animal = GetAnimal(fullKey);
    return animal ? GetAnimalSkinName(*animal) : "";
}

std::string AnimalManager::GetAnimalSkinName(const AnimalData& animal) {
    std::string name;
    if (animal.IsUniversal()) {
        name = "universal";
    } else {
        for (const auto color : animal.ColorTypes) {
            if (!name.empty()) name += '-';
            name += engine::InSmallLetters(engine::NameOf(color));
        }
    }
    std::string key = animal.Key;
    if (!key.empty()) key.front() = static_cast<char>(std::tolower(key.front()));
    return name + "/" + key;
}

Asset<engine::Sprite> AnimalManager::GetKapBackSprite(std::string_view fullKey) const {
    const Asset<AnimalData> animal = GetAnimal(fullKey);
    switch (animal ? animal->ColorTypes.size() : 0) {
        case 1:
            return kapBackSprites.at(0);
        case 2:
            return kapBackSprites.at(1);
        case 7:
            return kapBackSprites.at(2);
        default:
            return nullptr;
    }
}

}
