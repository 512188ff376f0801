// Where a scene object is: its place below its parent, its rectangle, and what follows from them.
#include <glm/gtc/quaternion.hpp>

#include "engine/objects/SceneObject.h"

namespace engine {

/// Below what is stale everything is stale, so the walk can end early.
void SceneObject::MarkPlaceStale() {
    if (isPlaceStale) return;
    isPlaceStale = true;
    for (SceneObject* child : children) child->MarkPlaceStale();
}

void SceneObject::RefreshPlace() const {
    if (rect) {
        const RectPlacement& placement = rect->placement;
        rect->size = ParentSize() * (placement.anchorMax - placement.anchorMin) + placement.sizeDelta;
    }
    static constexpr mat4 Origin(1);
    const mat4& around = parent ? parent->World() : Origin;
    const vec3 position = LocalPosition();
    world[3] = around[0] * position.x + around[1] * position.y + around[2] * position.z + around[3];
    if (localRotation == quat(1, 0, 0, 0)) {  // as most are
        for (int i = 0; i < 3; ++i) world[i] = around[i] * localScale[i];
    } else {
        const glm::mat3 turn = glm::mat3_cast(localRotation);
        for (int i = 0; i < 3; ++i)
            world[i] =
                (around[0] * turn[i].x + around[1] * turn[i].y + around[2] * turn[i].z) * localScale[i];
    }
    isPlaceStale = false;
    ++placeVersion;
}

vec2 SceneObject::ParentSize() const {
    return parent ? parent->LocalRect().size : vec2(0);
}

/// The point from which the anchored position counts, relative to the parent's pivot.
vec2 SceneObject::AnchorPoint() const {
    if (!parent || !parent->rect) return vec2(0);
    const Rectangle around = parent->LocalRect();
    const RectPlacement& placement = rect->placement;
    const vec2 share = placement.anchorMin + (placement.anchorMax - placement.anchorMin) * placement.pivot;
    return around.min + around.size * share;
}

vec3 SceneObject::LocalPosition() const {
    if (!rect) return localPosition;
    return vec3(AnchorPoint() + rect->placement.anchoredPosition, localPosition.z);
}

void SceneObject::SetLocalPosition(vec3 position) {
    if (rect) rect->placement.anchoredPosition = vec2(position) - AnchorPoint();
    localPosition = position;
    MarkPlaceStale();
}

void SceneObject::SetPosition(vec3 position) {
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void SceneObject::SetLocalRotation(const quat& rotation) {
    localRotation = rotation;
    MarkPlaceStale();
}

quat SceneObject::Rotation() const {
    return parent ? parent->Rotation() * localRotation : localRotation;
}

void SceneObject::SetRotation(const quat& rotation) {
    SetLocalRotation(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
}

void SceneObject::SetLocalScale(vec3 scale) {
    localScale = scale;
    MarkPlaceStale();
}

vec3 SceneObject::WorldScale() const {
    return parent ? parent->WorldScale() * localScale : localScale;
}

vec3 SceneObject::ToLocal(vec3 worldPoint) const {
    const vec3 around = parent ? parent->ToLocal(worldPoint) : worldPoint;
    const vec3 turned = glm::conjugate(localRotation) * (around - LocalPosition());
    // A scale of zero has no inverse; its axis is left where it is.
    vec3 local(0);
    for (int i = 0; i < 3; ++i)
        if (localScale[i] != 0) local[i] = turned[i] / localScale[i];
    return local;
}

const RectPlacement& SceneObject::Placement() const {
    static const RectPlacement none;
    return rect ? rect->placement : none;
}

void SceneObject::SetPlacement(const RectPlacement& placement) {
    if (!rect) rect = std::make_unique<RectState>();
    rect->placement = placement;
    MarkPlaceStale();
}

void SceneObject::SetAnchoredPosition(vec2 position) {
    RectPlacement placement = Placement();
    placement.anchoredPosition = position;
    SetPlacement(placement);
}

void SceneObject::SetRectSize(vec2 size) {
    RectPlacement placement = Placement();
    placement.sizeDelta = size - ParentSize() * (placement.anchorMax - placement.anchorMin);
    SetPlacement(placement);
}

void SceneObject::SetInsetFromEdge(Edge edge, float inset, float size) {
    const int axis = edge == Edge::Left || edge == Edge::Right ? 0 : 1;
    const bool isFarEdge = edge == Edge::Right || edge == Edge::Top;
    RectPlacement placement = Placement();
    placement.anchorMin[axis] = placement.anchorMax[axis] = isFarEdge ? 1.0f : 0.0f;
    placement.sizeDelta[axis] = size;
    placement.anchoredPosition[axis] =
        isFarEdge ? -inset - size * (1 - placement.pivot[axis]) : inset + size * placement.pivot[axis];
    SetPlacement(placement);
}

Rectangle SceneObject::LocalRect() const {
    if (!rect) return {};
    if (isPlaceStale) RefreshPlace();
    return {-rect->placement.pivot * rect->size, rect->size};
}

std::array<vec3, 4> SceneObject::WorldCorners() const {
    const Rectangle own = LocalRect();
    const vec2 max = own.Max();
    return {ToWorld({own.min.x, own.min.y, 0}), ToWorld({own.min.x, max.y, 0}), ToWorld({max.x, max.y, 0}),
            ToWorld({max.x, own.min.y, 0})};
}

}
