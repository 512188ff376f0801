#include "tessary/shared/animation/AnimationEventTrigger.h"

namespace Tessary::Shared {

namespace {

const engine::Registered<AnimationEventTrigger> registered{
    engine::Registered<AnimationEventTrigger>("AnimationEventTrigger")
        .Calls("OnAnimationEventWithNameTriggered", &AnimationEventTrigger::OnAnimationEventWithNameTriggered)
        .Calls("OnAnimationEventTriggered", &AnimationEventTrigger::OnAnimationEventTriggered)};

}

}
