#include "tessary/shared/progress/CollageUnlockAnimalData.h"

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/SavedList.h"

using Quillory::SavedData;

namespace Tessary::Shared {

void CollageUnlockAnimalData::AddCollageUnlockReady(const std::string& animalKey) {
    std::vector<std::string> keys = ReadSaveData();
    keys.push_back(animalKey);
    SavedData::SetString(COLLAGE_UNLOCKS_READY_SAVEDATA_KEY, JoinSaved(WithoutRepeats(keys)));
}

std::vector<std::string> CollageUnlockAnimalData::ReadSaveData() {
    const std::string text = SavedData::GetString(COLLAGE_UNLOCKS_READY_SAVEDATA_KEY, "");
    return text.empty() ? std::vector<std::string>() : WithoutRepeats(SplitSaved(text));
}

void CollageUnlockAnimalData::ClearSaveData() {
    SavedData::DeleteKey(COLLAGE_UNLOCKS_READY_SAVEDATA_KEY);
}

bool CollageUnlockAnimalData::HasAnyCollageUnlocks() {
    return !SavedData::GetString(COLLAGE_UNLOCKS_READY_SAVEDATA_KEY, "").empty();
}

}
