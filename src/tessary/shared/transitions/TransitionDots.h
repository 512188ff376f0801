#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Dots that light up one after another and go out one after another, for as long as something loads.
class TransitionDots : public Component {
public:
    /// All out.
    void ResetDots();
    void StartAnimating();
    void StopAnimating() { isActive = false; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine Animate();

    /// Seconds.
    float delayBetweenAnimations = 0;
    std::vector<Ref<SceneObject>> dots;

    bool isActive = false;
    RoutineHandle animating;
};

}
