#include "tessary/collection/SavedKeys.h"

#include <algorithm>

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/SavedList.h"

using Quillory::SavedData;

namespace Tessary::Collection {

void SavedKeys::Load() {
    const std::string text = SavedData::GetString(saveDataKey, "");
    keys = text.empty() ? std::vector<std::string>() : Shared::WithoutRepeats(Shared::SplitSaved(text));
}

void SavedKeys::Save() const {
    SavedData::SetString(saveDataKey, Shared::JoinSaved(keys));
}

bool SavedKeys::Contains(std::string_view fullKey) const {
    return std::find(keys.begin(), keys.end(), fullKey) != keys.end();
}

bool SavedKeys::Add(std::string_view fullKey) {
    if (Contains(fullKey)) return false;
    keys.emplace_back(fullKey);
    return true;
}

bool SavedKeys::Remove(std::string_view fullKey) {
    return std::erase(keys, fullKey) > 0;
}

}
