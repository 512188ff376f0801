#include "tessary/shared/transitions/TransitionDots.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<TransitionDots> registered{"TransitionDots"};
}

void TransitionDots::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("delayBetweenAnimations", delayBetweenAnimations);
    field("dots", dots);
}

void TransitionDots::ResetDots() {
    Stop(animating);
    for (const auto& dot : dots) dot->SetActive(false);
    isActive = false;
}

void TransitionDots::StartAnimating() {
    isActive = true;
    animating = Run(Animate());
}

Routine TransitionDots::Animate() {
    if (dots.empty() || delayBetweenAnimations <= 0) co_return;
    for (std::size_t i = 0; isActive; i = (i + 1) % dots.size()) {
        dots[i]->SetActive(!dots[i]->IsActive());
        co_await Seconds(delayBetweenAnimations);
    }
}

}
