#pragma once
#include "engine/events/Event.h"

namespace engine {

/// Windows for developers, above everything else. A handler of `OnDraw` calls Dear ImGui's own functions;
/// without handlers nothing of it is started. It draws and hears fingers and keys like the rest of the game.
class ImmediateInterface {
public:
    static Event<> OnDraw;
};

}
