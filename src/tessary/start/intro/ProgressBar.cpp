#include "tessary/start/intro/ProgressBar.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessary::Start {

namespace {
const engine::Registered<ProgressBar> registered{"ProgressBar"};
}

void ProgressBar::OnWake() {
    fillImage = Object().Find<engine::Image>();
    fillText = Object().Find<engine::Label>();
    Value = 0;
    isDone = false;
}

void ProgressBar::Refresh() {
    if (isDone) {
        OnDoneEvent();
        OnChangeEvent.Clear();
        OnDoneEvent.Clear();
        return;
    }
    const int percent = static_cast<int>(Value * 100);
    OnChangeEvent(static_cast<float>(percent));
    if (fillImage) fillImage->SetFillAmount(Value);
    if (fillText) fillText->SetText(Value > 1 ? " Done!" : std::to_string(percent) + "%");
    isDone = Value >= 1;
}

}
