#pragma once
#include <string>

#include "engine/events/Event.h"

namespace engine {

/// Links from outside that lead into the game, as the phone's system delivers them.
class DeepLinks {
public:
    /// The one that started the game, empty without one. On a desktop it is the setting "start_link".
    static std::string Start();
    /// With each one that comes while the game runs.
    static Event<const std::string&> OnActivated;

    /// What the system calls, from any thread.
    static void Activate(std::string link);
};

}
