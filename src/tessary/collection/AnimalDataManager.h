#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tessary/collection/AnimalData.h"

namespace Tessary::Collection {

/// The list of all animals that exist. `AnimalManager` keeps it for the whole run.
class AnimalDataManager : public engine::DataAsset {
public:
    /// The first one that was initialised; nothing once it is gone.
    static AnimalDataManager* Instance() { return instance; }

    ~AnimalDataManager() override;

    /// Does nothing when there already is an instance.
    void Initialize();

    /// In the order in which they were authored.
    const AnimalDataList& Animals() const { return animals; }
    /// Nothing for an unknown key.
    Asset<AnimalData> GetAnimalData(std::string_view fullKey) const;
    /// The place among the keys, -1 for an unknown one.
    int GetIndex(std::string_view fullKey) const;
    const std::vector<std::string>& Keys() const { return keys; }

    void Fields(engine::FieldVisitor& field) override;

private:
    static inline AnimalDataManager* instance = nullptr;

    AnimalDataList animals;
    std::map<std::string, Asset<AnimalData>, std::less<>> animalsDict;
    std::vector<std::string> keys;
};

/// Names an animal in authored data.
struct AnimalDataItem {
    /// Its full key.
    std::string Name;

    /// Looked up once. Nothing for an unknown name.
    const Asset<Collection::AnimalData>& AnimalData();

    void Fields(engine::FieldVisitor& field) { field("Name", Name); }

private:
    Asset<Collection::AnimalData> animalData;
};

}
