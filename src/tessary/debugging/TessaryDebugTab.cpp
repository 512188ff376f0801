#include "tessary/debugging/TessaryDebugTab.h"

#include "quillory/base/saved_data/SavedData.h"

using Quillory::SavedData;

namespace Tessary::Debugging {

bool TessaryDebugTab::IsAllRoomsUnlocked() {
    return SavedData::GetInt(ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY, 0) == 1;
}

bool TessaryDebugTab::IsSkipTutorialEnabled() {
    return SavedData::GetInt(SKIP_TUTORIAL_SAVE_DATA_KEY, 0) == 1;
}

}
