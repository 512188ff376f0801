#include "tessary/shared/ui/hints/HintHandDragLine.h"

using engine::Tween;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<HintHandDragLine> registered{"HintHandDragLine"};
}

void HintHandDragLine::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("lineRenderer", lineRenderer);
}

void HintHandDragLine::OnWake() {
    authoredLook = lineRenderer->look;
}

void HintHandDragLine::Show(float time) {
    Object().SetActive(true);
    ChangeVisibility(1, time, {});
}

void HintHandDragLine::Hide(float time, Action callback) {
    ChangeVisibility(0, time, {this, [this, callback] {
                                   Object().SetActive(false);
                                   ClearPositions();
                                   callback();
                               }});
}

void HintHandDragLine::ChangeVisibility(float to, float time, Action callback) {
    visibilityTweenId.Cancel();
    if (time > 0) {
        visibilityTweenId = Tween::Value<float>(this, visibilityFraction, to, time,
                                                {this, &HintHandDragLine::SetDragLineVisibilityFraction},
                                                {.onEnd = std::move(callback)});
    } else {
        visibilityFraction = to;
        callback();
    }
}

void HintHandDragLine::SetPositions(std::span<const vec3> points) {
    lineRenderer->points.assign(points.begin(), points.end());
    const float scale = lineRenderer->isInWorld ? 1 : Object().WorldScale().x;
    lineRenderer->look.startWidth = authoredLook.startWidth * scale;
    lineRenderer->look.endWidth = authoredLook.endWidth * scale;
    lineRenderer->look.tileLength = authoredLook.tileLength * scale;
}

void HintHandDragLine::ClearPositions() {
    lineRenderer->points.clear();
}

void HintHandDragLine::UseWorldSpace(bool use) {
    lineRenderer->isInWorld = use;
}

}
