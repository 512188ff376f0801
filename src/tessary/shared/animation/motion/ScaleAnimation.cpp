#include "tessary/shared/animation/motion/ScaleAnimation.h"

#include "engine/objects/routines/Tween.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<ScaleAnimation> registered{"ScaleAnimation"};

}

void ScaleAnimation::OnWake() {
    engine::Tween::Scale(Object(), Object().LocalScale() * scaleMultiplier, scaleTime,
                         {.easing = scaleEase, .repeat = engine::Endless, .backAndForth = true});
}

void ScaleAnimation::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scaleMultiplier", scaleMultiplier);
    field("scaleTime", scaleTime);
    field("scaleEase", scaleEase);
}

}
