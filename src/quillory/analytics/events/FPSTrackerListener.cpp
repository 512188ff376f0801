#include "quillory/analytics/events/FPSTrackerListener.h"

#include "engine/text/Numbers.h"
#include "engine/text/Split.h"
#include "quillory/analytics/service/DefaultEvents.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"

namespace Quillory::QuilPulsePackage {

namespace {

std::vector<int> ReadMarks() {
    std::vector<int> marks;
    const EventConfig* fps = QuilPulseWrapper::GetConfigForEvent(DefaultEvents::EVENT_NAME_FPS);
    const std::string setting = fps ? fps->GetString("tracked_on", {}) : "";
    for (const std::string_view mark : engine::Split(setting, ';'))
        if (const auto second = engine::ReadInteger<int>(mark)) marks.push_back(*second);
    return marks;
}

}

void FPSTrackerListener::Init() {
    FPSTrackerController::SetFpsTracker(std::make_unique<FPSTrackerListener>());
}

bool FPSTrackerListener::CanSendEvent() {
    if (!tracked_on && QuilPulseWrapper::IsInitialized()) tracked_on = ReadMarks();
    return tracked_on && currently_tracked_index < tracked_on->size();
}

void FPSTrackerListener::Track(int second, int totalFps, int minuteFps) {
    if (second < (*tracked_on)[currently_tracked_index]) return;
    ++currently_tracked_index;
    DefaultEvents::TrackFPS(second, totalFps, minuteFps);
}

}
