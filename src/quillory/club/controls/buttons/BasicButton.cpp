#include "quillory/club/controls/buttons/BasicButton.h"

#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/time/Steps.h"
#include "engine/ui/CanvasGroup.h"
#include "quillory/club/controls/buttons/ClickScaleAnimation.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<BasicButton> registered{"BasicButton"};

/// Where and when a finger left the screen last.
struct {
    engine::vec2 place{0};
    double time = -1;
} lastTap;
/// The one that was pressed last.
Ref<BasicButton> lastPressed;

void NoteTaps() {
    for (const engine::Touch& touch : engine::Touches::Current())
        if (touch.phase == engine::TouchPhase::Ended) lastTap = {touch.position, engine::Time::RealNow()};
}
const engine::AtStep notes{engine::Step::Updates, &NoteTaps};

/// Two taps that belong together are no further apart.
bool IsSecondTap(engine::vec2 place) {
    constexpr double LONGEST_PAUSE = 0.3;
    const engine::ivec2 screen = engine::Screen::Size();
    const float farthest = static_cast<float>(std::min(screen.x, screen.y)) / 10;
    return engine::Time::RealNow() - lastTap.time < LONGEST_PAUSE &&
           glm::distance(place, lastTap.place) < farthest;
}

}

void BasicButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("clickScaleAnimation", clickScaleAnimation);
    field("calls", calls);
}

void BasicButton::OnPointerDown(const engine::PointerEvent& event) {
    const bool isNew = appearedAt >= lastTap.time;
    const Ref<BasicButton> before = std::exchange(lastPressed, this);
    const bool wasCovered = before && !engine::CanvasGroup::AllowInput(before->Object());
    isMeant = !(isNew || wasCovered) || !IsSecondTap(event.position);
    clickScaleAnimation->SetClicked(true);
}

void BasicButton::OnPointerUp(const engine::PointerEvent&) {
    clickScaleAnimation->SetClicked(false);
}

void BasicButton::OnEnable() {
    appearedAt = engine::Time::RealNow();
}

void BasicButton::OnDisable() {
    if (clickScaleAnimation) clickScaleAnimation->SetClicked(false);
}

void BasicButton::OnPointerClick(const engine::PointerEvent&) {
    if (!isMeant || !engine::CanvasGroup::AllowInput(Object())) return;
    const Ref<BasicButton> self = this;
    engine::CallAll(calls);
    if (self) OnClick(*this);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
}

}
