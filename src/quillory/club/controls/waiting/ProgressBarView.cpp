#include "quillory/club/controls/waiting/ProgressBarView.h"

#include "engine/ui/Image.h"
#include "quillory/club/layout/Offsets.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ProgressBarView> registered{"ProgressBarView"};
}

void ProgressBarView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("backgroundImage", backgroundImage);
    field("fillImage", fillImage);
}

void ProgressBarView::SetFillPercent(float percent) {
    SetWidth(fillImage->Object(), std::clamp(percent, 0.0f, 1.0f) * WidthOf(backgroundImage->Object()));
}

bool TimeFormatter::ShouldUpdateTimeString(double previousSeconds, double currentSeconds) {
    constexpr int HOUR = 3600;
    const auto shown = [](double seconds) { return static_cast<std::int64_t>(seconds) % HOUR; };
    return shown(previousSeconds) != shown(currentSeconds);
}

}
