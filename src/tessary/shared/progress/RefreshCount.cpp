#include "tessary/shared/progress/RefreshCount.h"

#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/SavedDataHelper.h"

namespace Tessary::Shared {

int RefreshCount::Get() {
    return SavedDataHelper::GetInt(SavedDataKey, 0);
}

void RefreshCount::Add(int count) {
    Quillory::SavedData::SetInt(SavedDataKey, Get() + count);
}

}
