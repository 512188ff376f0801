#include "tessary/collection/AnimalDataManager.h"

#include <algorithm>

#include "engine/drawing/Sprite.h"
#include "engine/log/Log.h"

namespace Tessary::Collection {

namespace {
const engine::RegisteredData<AnimalDataManager> registered{"AnimalDataManager"};
}

void AnimalDataManager::Fields(engine::FieldVisitor& field) {
    field("animals", animals);
}

AnimalDataManager::~AnimalDataManager() {
    if (instance == this) instance = nullptr;
}

void AnimalDataManager::Initialize() {
    if (instance) return;
    instance = this;
    for (const Asset<AnimalData>& animal : animals) {
        if (animalsDict.emplace(animal->FullKey(), animal).second) {
            keys.push_back(animal->FullKey());
        } else {
            engine::Log::Error("There are two animals " + animal->FullKey());
        }
    }
}

Asset<AnimalData> AnimalDataManager::GetAnimalData(std::string_view fullKey) const {
    const auto found = animalsDict.find(fullKey);
    return found == animalsDict.end() ? nullptr : found->second;
}

int AnimalDataManager::GetIndex(std::string_view fullKey) const {
    const auto found = std::find(keys.begin(), keys.end(), fullKey);
    return found == keys.end() ? -1 : static_cast<int>(found - keys.begin());
}

const Asset<AnimalData>& AnimalDataItem::AnimalData() {
    if (!animalData && AnimalDataManager::Instance())
        animalData = AnimalDataManager::Instance()->GetAnimalData(Name);
    return animalData;
}

}
