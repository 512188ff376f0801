#include "tessary/shared/progress/DollhouseTutorialProgress.h"

#include "engine/log/Log.h"
#include "quillory/base/saved_data/Saved.h"

namespace Tessary::Shared {

namespace {
Quillory::Saved<DollhouseTutorial> next{std::string(DollhouseTutorialProgress::NEXT_TUTORIAL_SAVED_DATA_KEY)};
}

DollhouseTutorial DollhouseTutorialProgress::Next() {
    return next;
}

void DollhouseTutorialProgress::SetNext(DollhouseTutorial step) {
    next = step;
}

void DollhouseTutorialProgress::TryCompleteCoreGameTutorial() {
    if (Next() != DollhouseTutorial::CoreGame) return;
    engine::Log::Info("Tutorial completed: CoreGame");
    SetNext(DollhouseTutorial::Optional);
}

}
