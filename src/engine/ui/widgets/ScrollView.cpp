#include "engine/ui/widgets/ScrollView.h"

#include "engine/authored/Fields.h"
#include "engine/input/Touch.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Scrollbar.h"

namespace engine {

namespace {

const Registered<ScrollView> registered{"ScrollView"};

/// What is left of the speed after a second of gliding.
constexpr float SpeedAfterSecond = 0.1f;
/// How much of the way back is left after a second. Smaller is stiffer.
constexpr float WayBackAfterSecond = 1e-6f;
/// Slower than this is at rest.
constexpr float SlowestSpeed = 1;
constexpr float LengthOfWheelStep = 60;

}

void ScrollView::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("content", content);
    field("isHorizontal", isHorizontal);
    field("isVertical", isVertical);
    field("movement", movement);
    field("hasInertia", hasInertia);
    field("horizontalBar", horizontalBar);
    field("verticalBar", verticalBar);
}

void ScrollView::OnEnable() {
    if (horizontalBar) Listen(horizontalBar->OnChanged, &ScrollView::OnBar, 0);
    if (verticalBar) Listen(verticalBar->OnChanged, &ScrollView::OnBar, 1);
}

void ScrollView::OnDisable() {
    isDragged = false;
    Halt();
}

ScrollView::Areas ScrollView::Measure() const {
    const SceneObject& viewport = *content->Parent();
    const Rectangle own = content->LocalRect();
    const vec2 scale(content->LocalScale());
    return {viewport.LocalRect(),
            {vec2(content->LocalPosition()) + own.min * scale, own.size * scale},
            content->Placement().pivot};
}

float ScrollView::Areas::Back(int axis) const {
    const float spare = std::max(view.size[axis] - content.size[axis], 0.0f);
    const float toStart = view.min[axis] - (content.min[axis] - spare * pivot[axis]);
    const float toEnd = view.Max()[axis] - (content.Max()[axis] + spare * (1 - pivot[axis]));
    return toStart < 0 ? toStart : toEnd > 0 ? toEnd : 0;
}

void ScrollView::MoveContent(vec2 way) {
    if (way == vec2(0)) return;
    content->SetAnchoredPosition(content->Placement().anchoredPosition + way);
}

vec2 ScrollView::NormalizedPosition() const {
    if (!content) return vec2(0);
    const Areas areas = Measure();
    vec2 position(0, 1);
    for (int axis = 0; axis < 2; ++axis)
        if (areas.IsLonger(axis))
            position[axis] = (areas.view.min[axis] - areas.content.min[axis]) /
                             (areas.content.size[axis] - areas.view.size[axis]);
    return position;
}

void ScrollView::SetNormalizedPosition(vec2 position) {
    if (!content) return;
    const Areas areas = Measure();
    vec2 way(0);
    for (int axis = 0; axis < 2; ++axis) {
        const float hidden = std::max(areas.content.size[axis] - areas.view.size[axis], 0.0f);
        if (hidden > 0) way[axis] = areas.view.min[axis] - position[axis] * hidden - areas.content.min[axis];
    }
    MoveContent(way);
    Halt();
}

void ScrollView::SetHorizontalPosition(float position) {
    SetNormalizedPosition({position, NormalizedPosition().y});
}

void ScrollView::SetVerticalPosition(float position) {
    SetNormalizedPosition({NormalizedPosition().x, position});
}

void ScrollView::OnPotentialDrag(const PointerEvent&) {
    Halt();
}

void ScrollView::OnBeginDrag(const PointerEvent&) {
    isDragged = true;
    dragged = vec2(0);
}

bool ScrollView::FitsDrag(vec2 way) const {
    return std::abs(way.x) > std::abs(way.y) ? isHorizontal : isVertical;
}

void ScrollView::OnDrag(const PointerEvent& event) {
    const auto* canvas = Object().FindInAncestors<Canvas>();
    if (!isDragged || !content || !canvas) return;
    const SceneObject& viewport = *content->Parent();
    vec2 way = vec2(viewport.ToLocal(canvas->ScreenToWorld(event.position)) -
                    viewport.ToLocal(canvas->ScreenToWorld(event.position - event.delta)));
    const Areas areas = Measure();
    for (int axis = 0; axis < 2; ++axis) {
        if (!Scrolls(axis)) way[axis] = 0;
        if (movement != Movement::Elastic || areas.view.size[axis] <= 0) continue;
        // The further it is pulled out, the less it gives way; the same on the way back, so it stays under
        // the finger.
        const float out = std::min(std::abs(areas.Back(axis)) / areas.view.size[axis], 1.0f);
        way[axis] *= (1 - out) * (1 - out) * (out > 0 ? 0.55f : 1.0f);
    }
    dragged += way;
    MoveContent(way);
    if (movement != Movement::Clamped) return;
    const Areas moved = Measure();
    MoveContent({Scrolls(0) ? moved.Back(0) : 0, Scrolls(1) ? moved.Back(1) : 0});
}

void ScrollView::OnEndDrag(const PointerEvent&) {
    isDragged = false;
    if (!hasInertia) Halt();
}

/// Only the innermost list under the mouse moves.
void ScrollView::FollowWheel() {
    const vec2 lines = Touches::Wheel();
    const vec2 way = -lines * LengthOfWheelStep;
    if (lines == vec2(0) || !FitsDrag(lines)) return;
    const auto elements = Canvas::AllElementsAt(Touches::Pointer());
    if (elements.empty() || elements.front()->Object().FindInAncestors<ScrollView>() != this) return;
    Halt();
    MoveContent({Scrolls(0) ? way.x : 0, Scrolls(1) ? way.y : 0});
    const Areas moved = Measure();
    MoveContent({Scrolls(0) ? moved.Back(0) : 0, Scrolls(1) ? moved.Back(1) : 0});
}

void ScrollView::OnUpdate() {
    if (!content) return;
    FollowWheel();
    const float seconds = Time::UnscaledDelta();
    if (isDragged) {
        // The latest frames count most, so that a finger that rests before it leaves throws nothing.
        if (seconds > 0) velocity = Mix(velocity, dragged / seconds, std::min(seconds * 12, 1.0f));
        dragged = vec2(0);
    } else {
        Glide(seconds);
    }
    Report();
}

void ScrollView::Glide(float seconds) {
    const Areas areas = Measure();
    vec2 way(0);
    for (int axis = 0; axis < 2; ++axis) {
        if (!Scrolls(axis)) {
            velocity[axis] = 0;
            continue;
        }
        const float back = movement == Movement::Free ? 0 : areas.Back(axis);
        if (movement == Movement::Clamped && back != 0) {
            way[axis] = back;
            velocity[axis] = 0;
        } else if (std::abs(back) > 0.01f) {
            way[axis] = std::abs(back) < 0.5f ? back : back * (1 - std::pow(WayBackAfterSecond, seconds));
            // What was thrown over the end turns round soon.
            velocity[axis] *= std::pow(WayBackAfterSecond, seconds);
            way[axis] += velocity[axis] * seconds;
        } else {
            velocity[axis] *= std::pow(SpeedAfterSecond, seconds);
            if (std::abs(velocity[axis]) < SlowestSpeed) velocity[axis] = 0;
            way[axis] = velocity[axis] * seconds;
        }
    }
    MoveContent(way);
}

void ScrollView::Report() {
    const vec2 position = NormalizedPosition();
    const Areas areas = Measure();
    const vec2 share = areas.view.size / glm::max(areas.content.size, vec2(1e-3f));
    ShowOn(horizontalBar.Get(), position.x, share.x);
    ShowOn(verticalBar.Get(), position.y, share.y);
    if (AreSame(reported, position)) return;
    reported = position;
    OnChanged(position);
}

void ScrollView::ShowOn(Scrollbar* bar, float position, float visibleShare) {
    if (!bar) return;
    bar->SetVisibleShare(visibleShare);
    isShowingOnBars = true;
    if (std::abs(bar->Value() - position) > 1e-4f) Guarded("a scrollbar", [&] { bar->SetValue(position); });
    isShowingOnBars = false;
}

void ScrollView::OnBar(int axis, float value) {
    if (isShowingOnBars) return;
    vec2 position = NormalizedPosition();
    position[axis] = value;
    SetNormalizedPosition(position);
}

}
