#include "quillory/club/content/VideoControlsBar.h"

#include <limits>

#include "engine/ui/CanvasGroup.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<VideoControlsBar> registered{"VideoControlsBar"};
constexpr float FADE_TIME = 0.35f;
}

void VideoControlsBar::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("canvasGroup", canvasGroup);
}

bool VideoControlsBar::Shown() const {
    return canvasGroup->alpha > 0;
}

void VideoControlsBar::Show(bool show) {
    showAnimationID =
        engine::Tween::Fade(*canvasGroup, show ? 1 : 0, FADE_TIME, {.easing = engine::Ease::InOutSine});
    canvasGroup->SetInteractable(show);
    canvasGroup->blocksTouches = show;
}

void VideoControlsBar::ShowFor(float seconds) {
    Show(true);
    secondsLeft = seconds;
}

void VideoControlsBar::Follow(bool isPlaying, float seconds) {
    if (!isPlaying) {
        if (!Shown()) ShowFor(seconds);
        return;
    }
    if (!Shown()) return;
    secondsLeft -= engine::Time::Delta();
    if (secondsLeft > 0) return;
    Show(false);
    secondsLeft = std::numeric_limits<float>::max();  // it is still seen while it fades
}

}
