#include "tessary/shared/maths/RectTransformExtensions.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/objects/SceneObject.h"

namespace Tessary::Shared::RectTransformExtensions {

using engine::Rectangle;
using engine::SceneObject;
using engine::vec2;

namespace {

/// Moves one edge along an axis; `offset` counts from the anchor on its side, to the right or upwards.
void SetOffset(SceneObject& rect, int axis, bool isUpper, float offset) {
    engine::RectPlacement placement = rect.Placement();
    const float pivot = placement.pivot[axis];
    float lower = placement.anchoredPosition[axis] - placement.sizeDelta[axis] * pivot;
    float upper = lower + placement.sizeDelta[axis];
    (isUpper ? upper : lower) = offset;
    placement.sizeDelta[axis] = upper - lower;
    placement.anchoredPosition[axis] = lower + placement.sizeDelta[axis] * pivot;
    rect.SetPlacement(placement);
}

Rectangle WithPositiveSize(Rectangle rectangle) {
    for (int axis = 0; axis < 2; ++axis) {
        if (rectangle.size[axis] >= 0) continue;
        rectangle.min[axis] += rectangle.size[axis];
        rectangle.size[axis] = -rectangle.size[axis];
    }
    return rectangle;
}

}

void SetLeft(SceneObject& rect, float inset) {
    SetOffset(rect, 0, false, inset);
}
void SetRight(SceneObject& rect, float inset) {
    SetOffset(rect, 0, true, -inset);
}
void SetTop(SceneObject& rect, float inset) {
    SetOffset(rect, 1, true, -inset);
}
void SetBottom(SceneObject& rect, float inset) {
    SetOffset(rect, 1, false, inset);
}

Rectangle WorldRect(const SceneObject& rect) {
    const vec2 size = rect.LocalRect().size * vec2(rect.WorldScale());
    return {vec2(rect.Position()) - size / 2.0f, size};
}

bool Overlaps(const SceneObject& a, const SceneObject& b, bool allowInverse) {
    Rectangle first = WorldRect(a);
    Rectangle second = WorldRect(b);
    if (allowInverse) {
        first = WithPositiveSize(first);
        second = WithPositiveSize(second);
    }
    return first.Overlaps(second);
}

int CountCornersVisibleFrom(const SceneObject& rect, const engine::Camera& camera) {
    const vec2 screen(engine::Screen::Size());
    int count = 0;
    for (const engine::vec3& corner : rect.WorldCorners()) {
        const engine::vec3 point = camera.WorldToScreen(corner);
        if (point.x >= 0 && point.x < screen.x && point.y >= 0 && point.y < screen.y) ++count;
    }
    return count;
}

}
