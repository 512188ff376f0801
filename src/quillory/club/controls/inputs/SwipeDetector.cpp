#include "quillory/club/controls/inputs/SwipeDetector.h"

#include "engine/drawing/Screen.h"

using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<SwipeDetector> registered{"SwipeDetector"};
}

void SwipeDetector::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("minSwipeLength", minSwipeLength);
    field("referenceResolution", referenceResolution);
}

void SwipeDetector::OnEnable() {
    const vec2 screen(engine::Screen::Size());
    adjustedMinSwipeLength =
        minSwipeLength / (referenceResolution.x * referenceResolution.y) * (screen.x * screen.y);
}

void SwipeDetector::OnPointerDown(const engine::PointerEvent& event) {
    swipeOccured = false;
    pointerDownPos = event.position;
}

void SwipeDetector::Evaluate(vec2 position) {
    const vec2 way = pointerDownPos - position;
    if (swipeOccured || glm::length(way) < adjustedMinSwipeLength) return;
    swipeOccured = true;
    if (std::abs(way.x) > std::abs(way.y)) {
        OnSwiped(way.x <= 0 ? SwipeDirection::Left : SwipeDirection::Right);
    } else {
        OnSwiped(way.y <= 0 ? SwipeDirection::Down : SwipeDirection::Up);
    }
}

}
