#include "tessary/shared/progress/CollageUnlockAnimalData.h"

#include "quillory/base/saved_data/Saved.h"
#include "tessary/shared/progress/SavedList.h"

namespace Tessary::Shared {

namespace {
Quillory::Saved<std::string> savedKeys{
    std::string(CollageUnlockAnimalData::COLLAGE_UNLOCKS_READY_SAVEDATA_KEY)};
}

void CollageUnlockAnimalData::AddCollageUnlockReady(const std::string& animalKey) {
    std::vector<std::string> keys = ReadSaveData();
    keys.push_back(animalKey);
    savedKeys = JoinSaved(WithoutRepeats(keys));
}

std::vector<std::string> CollageUnlockAnimalData::ReadSaveData() {
    return savedKeys->empty() ? std::vector<std::string>() : WithoutRepeats(SplitSaved(savedKeys.Get()));
}

void CollageUnlockAnimalData::ClearSaveData() {
    savedKeys.Forget();
}

bool CollageUnlockAnimalData::HasAnyCollageUnlocks() {
    return !savedKeys->empty();
}

}
