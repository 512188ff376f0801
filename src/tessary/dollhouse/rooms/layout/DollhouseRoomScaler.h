#pragma once
#include "tessary/Tessary.h"

namespace engine {
class SpriteRenderer;
}
namespace Tessary::Shared::UI {
class CustomMeshFilter;
}

namespace Tessary::Dollhouse {

class DollhouseRoomOutline;

/// Fits the parts of a room to each other while rooms are laid out: walls, floor, outline, shadow and lock.
class DollhouseRoomScaler : public Component {
public:
    // In the room's own places.
    float roomLeftWallLocalPosX = 0;
    /// How much farther to the right the floor begins at its front than at its back.
    float roomLeftFloorLengthDifferenceX = 0;
    /// The side wall runs to the front, and there is no divider.
    bool extendSideWall = true;

    /// Moves the left edge of wall and floor to where it was set.
    void UpdateRoomScale();
    /// The walls become as high as the divider, and the side wall reaches to it or takes its place.
    void UpdateRoomDivider();

    void Fields(engine::FieldVisitor& field) override;

private:
    using Mesh = Shared::UI::CustomMeshFilter;

    Ref<Mesh> wallMesh;
    Ref<Mesh> floorMesh;
    Ref<Mesh> sideWallMesh;
    Ref<Mesh> dividerWallMesh;
    Ref<DollhouseRoomOutline> outline;
    // Any of them may be missing.
    Ref<SceneObject> cornerShadow;
    Ref<engine::SpriteRenderer> shadow;
    Ref<engine::SpriteRenderer> roomLock;
};

}
