#include "tessary/debugging/TessaryDebugTab.h"

#include "tessary/shared/progress/SavedDataHelper.h"

namespace Tessary::Debugging {

bool TessaryDebugTab::IsAllRoomsUnlocked() {
    return Shared::SavedDataHelper::GetInt(ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY, 0) == 1;
}

bool TessaryDebugTab::IsSkipTutorialEnabled() {
    return Shared::SavedDataHelper::GetInt(SKIP_TUTORIAL_SAVE_DATA_KEY, 0) == 1;
}

}
