#include "tessary/shared/progress/DollhouseTutorialProgress.h"

#include "engine/log/Log.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/SavedDataHelper.h"

using Quillory::SavedData;

namespace Tessary::Shared {

void DollhouseTutorialProgress::TryCompleteCoreGameTutorial() {
    const auto next =
        static_cast<DollhouseTutorial>(SavedDataHelper::GetInt(NEXT_TUTORIAL_SAVED_DATA_KEY, 0));
    if (next != DollhouseTutorial::CoreGame) return;
    engine::Log::Info("Tutorial completed: CoreGame");
    SavedData::SetInt(NEXT_TUTORIAL_SAVED_DATA_KEY, static_cast<int>(DollhouseTutorial::Optional));
}

}
