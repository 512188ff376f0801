#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class Image;
}

namespace Tessary::Shared {

/// The kap on the loading screen, which shows now one side and now the other.
class TransitionKap : public Component {
public:
    /// Shows the front and lies still.
    void ResetKap();
    void StartAnimating();
    /// A flip under way comes to its end.
    void StopAnimating() { isActive = false; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine Animate();
    Routine Flip();
    /// About the vertical axis.
    void Turn(float degrees, engine::Ease easing);
    void SetAngle(float degrees);

    // Seconds; a flip takes three rotations.
    float initialDelay = 0;
    float delayBetweenAnimations = 0;
    float rotationTime = 0;
    Ref<engine::Image> frontImage;
    Ref<engine::Image> backImage;

    bool isActive = false;
    RoutineHandle animating;
    float angle = 0;
    engine::TweenSlot flipTween;
};

}
