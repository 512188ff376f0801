#include "tessary/dollhouse/items/props/HorizontalyDraggableItem.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/shared/audio/AudioController.h"

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<HorizontalyDraggableItem> registered{"HorizontalyDraggableItem"};

vec3 WorldPoint(vec3 touchPos) {
    return engine::Camera::Main()->ScreenToWorld(touchPos);
}

}

void DraggableBackgroundItemBase::OnDragStart(vec3 touchPos) {
    isBeingDragged = true;
    dragStart = Object().Position();
    dragOffset = dragStart - WorldPoint(touchPos);
}

void DraggableBackgroundItemBase::OnDragContinue(vec3 touchPos, engine::TouchPhase) {
    SetPosition(WorldPoint(touchPos) + dragOffset);
}

void DraggableBackgroundItemBase::OnDragCanceled(vec3) {
    if (std::exchange(isBeingDragged, false)) Object().SetPosition(dragStart);
}

void HorizontalyDraggableItem::Fields(engine::FieldVisitor& field) {
    DraggableBackgroundItemBase::Fields(field);
    field("isLocalPos", isLocalPos);
    field("minPosX", minPosX);
    field("maxPosX", maxPosX);
    field("rotate", rotate);
    field("angle", angle);
    field("minSpeed", minSpeed);
    field("maxSpeed", maxSpeed);
    field("smoothTime", smoothTime);
    field("takenSfx", takenSfx);
}

void HorizontalyDraggableItem::OnDragStart(vec3 touchPos) {
    DraggableBackgroundItemBase::OnDragStart(touchPos);
    Shared::AudioController::PlaySoundAt(takenSfx, Object());
}

void HorizontalyDraggableItem::OnWake() {
    initPos = Object().Position();
    previousX = initPos.x;
}

float HorizontalyDraggableItem::LimitX(float x) const {
    const SceneObject* parent = Object().Parent();
    if (!isLocalPos || !parent) return x;
    const vec3 local = Object().LocalPosition();
    return parent->ToWorld({x, local.y, local.z}).x;
}

void HorizontalyDraggableItem::SetPosition(vec3 position) {
    Object().SetPosition({std::clamp(position.x, LimitX(minPosX), LimitX(maxPosX)), initPos.y, initPos.z});
}

float HorizontalyDraggableItem::TargetAngle(float speed) const {
    const float fast = std::min(std::abs(speed), maxSpeed);
    if (!IsBeingDragged() || fast < minSpeed) return 0;
    return std::copysign((fast - minSpeed) / (maxSpeed - minSpeed) * angle, speed);
}

void HorizontalyDraggableItem::OnUpdate() {
    if (!rotate || engine::Time::Delta() <= 0) return;
    const float x = Object().Position().x;
    const float speed = (x - std::exchange(previousX, x)) / engine::Time::Delta();
    float velocity = IsBeingDragged() ? std::min(std::abs(speed), maxSpeed) : 0;
    currAngle =
        engine::SmoothDampAngle(currAngle, TargetAngle(speed), velocity, smoothTime, engine::Time::Delta());
    Object().SetLocalAngles({0, 0, currAngle});
}

}
