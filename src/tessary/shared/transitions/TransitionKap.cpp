#include "tessary/shared/transitions/TransitionKap.h"

#include "engine/ui/Image.h"

using engine::Ease;

namespace Tessary::Shared {

namespace {
const engine::Registered<TransitionKap> registered{"TransitionKap"};
}

void TransitionKap::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("initialDelay", initialDelay);
    field("delayBetweenAnimations", delayBetweenAnimations);
    field("rotationTime", rotationTime);
    field("frontImage", frontImage);
    field("backImage", backImage);
}

void TransitionKap::ResetKap() {
    Stop(animating);
    flipTween.Cancel();
    frontImage->SetEnabled(true);
    backImage->SetEnabled(false);
    SetAngle(0);
    isActive = false;
}

void TransitionKap::StartAnimating() {
    isActive = true;
    animating = Run(Animate());
}

Routine TransitionKap::Animate() {
    co_await Seconds(initialDelay);
    while (isActive && rotationTime > 0) {
        co_await Flip();
        co_await Seconds(delayBetweenAnimations);
    }
}

Routine TransitionKap::Flip() {
    Turn(-20, Ease::OutQuad);
    co_await Seconds(rotationTime);
    Turn(90, Ease::InQuart);
    co_await Seconds(rotationTime);
    for (engine::Image* side : {frontImage.Get(), backImage.Get()}) side->SetEnabled(!side->IsEnabled());
    Turn(0, Ease::OutQuart);
    co_await Seconds(rotationTime);
}

void TransitionKap::Turn(float degrees, Ease easing) {
    flipTween = engine::Tween::Value<float>(this, angle, degrees, rotationTime,
                                            {this, &TransitionKap::SetAngle}, {.easing = easing});
}

void TransitionKap::SetAngle(float degrees) {
    angle = degrees;
    Object().SetLocalAngles({0, degrees, 0});
}

}
