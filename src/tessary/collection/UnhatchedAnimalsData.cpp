#include "tessary/collection/UnhatchedAnimalsData.h"

#include "quillory/base/saved_data/SavedData.h"

using Quillory::SavedData;

namespace Tessary::Collection {

namespace {

const engine::Registered<UnhatchedAnimalsData> registered{"UnhatchedAnimalsData"};

void Append(std::string_view saveDataKey, SavedKeys& list, const std::string& fullKey) {
    const std::string saved = SavedData::GetString(saveDataKey, "");
    SavedData::SetString(saveDataKey, saved.empty() ? fullKey : saved + "|" + fullKey);
    list.Load();
}

void Remove(SavedKeys& list, const std::string& fullKey) {
    if (list.Remove(fullKey)) list.Save();
}

}

void UnhatchedAnimalsData::OnWake() {
    MonoSingleton::OnWake();
    if (!IsKept()) return;
    Object().SetPersistent();
    unhatched.Load();
    unclaimed.Load();
}

void UnhatchedAnimalsData::AddUnhatchedAnimal(const std::string& fullKey) {
    Append(UNHATCHED_ANIMAL_LIST_SAVEDATA_KEY, Instance()->unhatched, fullKey);
}
void UnhatchedAnimalsData::AddUnclaimedAnimal(const std::string& fullKey) {
    Append(UNCLAIMED_ANIMAL_LIST_SAVEDATA_KEY, Instance()->unclaimed, fullKey);
}

void UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(const std::string& fullKey) {
    Remove(Instance()->unhatched, fullKey);
}
void UnhatchedAnimalsData::RemoveUnclaimedAnimalFromList(const std::string& fullKey) {
    Remove(Instance()->unclaimed, fullKey);
}

bool UnhatchedAnimalsData::IsAnimalUnhatched(std::string_view fullKey) {
    return Instance()->IsUnhatched(fullKey);
}
bool UnhatchedAnimalsData::IsAnimalUnclaimed(std::string_view fullKey) {
    return Instance()->IsUnclaimed(fullKey);
}

std::vector<std::string> UnhatchedAnimalsData::GetUnhatchedAnimals() {
    return Instance()->unhatched.All();
}
int UnhatchedAnimalsData::GetUnhatchedAnimalsCount() {
    return static_cast<int>(GetUnhatchedAnimals().size());
}

}
