#include "tessary/shared/progress/DollhouseTutorialProgress.h"

#include "engine/log/Log.h"
#include "tessary/shared/progress/SavedDataHelper.h"

namespace Tessary::Shared {

DollhouseTutorial DollhouseTutorialProgress::Next() {
    return static_cast<DollhouseTutorial>(SavedDataHelper::GetInt(NEXT_TUTORIAL_SAVED_DATA_KEY, 0));
}

void DollhouseTutorialProgress::SetNext(DollhouseTutorial step) {
    Quillory::SavedData::SetInt(NEXT_TUTORIAL_SAVED_DATA_KEY, static_cast<int>(step));
}

void DollhouseTutorialProgress::TryCompleteCoreGameTutorial() {
    if (Next() != DollhouseTutorial::CoreGame) return;
    engine::Log::Info("Tutorial completed: CoreGame");
    SetNext(DollhouseTutorial::Optional);
}

}
