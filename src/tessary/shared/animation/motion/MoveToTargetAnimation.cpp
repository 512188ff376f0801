#include "tessary/shared/animation/motion/MoveToTargetAnimation.h"

#include "engine/objects/routines/Tween.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<MoveToTargetAnimation> registered{"MoveToTargetAnimation"};

}

void MoveToTargetAnimation::OnWake() {
    initLocalPosition = Object().LocalPosition();
    if (moveOnAwake) Animate(0, moveTime, moveEase, loopCount, false);
}

float MoveToTargetAnimation::Animate(float delay, bool reverse) {
    Animate(delay, moveTime, reverse);
    return moveTime;
}

void MoveToTargetAnimation::Animate(float delay, float time, bool reverse) {
    Animate(delay, time, moveEase, 1, reverse);
}

void MoveToTargetAnimation::Animate(float delay, float time, engine::Ease ease, int loops, bool reverse) {
    engine::Tween::MoveLocal(Object(), reverse ? initLocalPosition : targetLocalPosition, time,
                             {.delay = delay, .easing = ease, .repeat = loops});
}

void MoveToTargetAnimation::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("targetLocalPosition", targetLocalPosition);
    field("moveTime", moveTime);
    field("moveEase", moveEase);
    field("loopCount", loopCount);
    field("moveOnAwake", moveOnAwake);
}

}
