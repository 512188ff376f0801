#include "tessary/shared/animation/motion/RotateAnimation.h"

#include "engine/objects/routines/Tween.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<RotateAnimation> registered{"RotateAnimation"};

}

void RotateAnimation::OnWake() {
    engine::Tween::RotateBy(Object(), {0, 0, 360.0f * static_cast<float>(rotateDirection)}, rotateTime,
                            {.repeat = engine::Endless});
}

void RotateAnimation::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rotateDirection", rotateDirection);
    field("rotateTime", rotateTime);
}

}
