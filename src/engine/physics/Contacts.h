#pragma once
#include <vector>

#include "engine/events/Ref.h"

namespace engine {

class Collider2D;
class Component;

/// Tells components what their colliders touch: `OnContactBegan` once, `OnContactStayed` in every frame after
/// that.
class Contacts {
public:
    static void TellAll();
    /// What this collider touches counts as new when it comes back.
    static void Forget(const Collider2D& collider);

private:
    /// Its memory serves all meetings of a frame.
    using Listeners = std::vector<Ref<Component>>;
    static void Tell(Collider2D& collider, Collider2D& other, bool hasBegun, Listeners& listeners);
};

}
