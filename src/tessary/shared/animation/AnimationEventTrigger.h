#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Stands beside an animator and passes on what its clips call.
class AnimationEventTrigger : public Component {
public:
    Event<const std::string&> OnEventWithNameTriggered;
    Event<> OnEventTriggered;

    // Clips know these names.
    void OnAnimationEventWithNameTriggered(std::string eventName) { OnEventWithNameTriggered(eventName); }
    void OnAnimationEventTriggered() { OnEventTriggered(); }
};

}
