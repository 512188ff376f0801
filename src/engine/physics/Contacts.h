#pragma once

namespace engine {

class Collider2D;

/// Tells components what their colliders touch: `OnContactBegan` once, `OnContactStayed` in every frame after
/// that.
class Contacts {
public:
    static void TellAll();
    /// What this collider touches counts as new when it comes back.
    static void Forget(const Collider2D& collider);

private:
    static void Tell(Collider2D& collider, Collider2D& other, bool hasBegun);
};

}
