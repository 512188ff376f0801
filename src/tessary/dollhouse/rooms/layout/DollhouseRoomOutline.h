#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class LineRenderer;
class PolygonCollider2D;
}
namespace Tessary::Shared::UI {
class CustomMeshFilter;
}

namespace Tessary::Dollhouse {

/// Corners of a wall or a floor among the vertices of its mesh.
enum MeshCorner {
    MESH_BOTTOM_LEFT_INDEX,
    MESH_BOTTOM_RIGHT_INDEX,
    MESH_TOP_LEFT_INDEX,
    MESH_TOP_RIGHT_INDEX
};

/// How the outline runs down at the left: around the floor, straight, or along the room beside it.
enum class RoomOutlineLeftSide { Default, Straight, BasedOnLeftWall };
/// And up again at the right: around the divider, or straight over the end of the floor or of the wall.
enum class RoomOutlineRightSide { Default, StraightBasedOnFloor, StraightBasedOnRightWall };

/// The outline of a room, as its walls and its floor give it: where it is tapped and where animals stand.
class DollhouseRoomOutline : public Component {
public:
    /// From the upper right corner to the left, down, along the floor and up again. In the room's own places.
    std::vector<vec3> Points() const;
    /// After walls or floor were changed: the area that is tapped follows.
    void UpdateOutline();

    engine::PolygonCollider2D& PolygonCollider() const { return *polygonCollider; }
    /// The middle between the upper right and the lower left corner.
    vec3 GetOutlineCenterPos(bool isWorld) const;
    vec2 Size() const;
    vec3 GetTopLeftCorner() const { return Points()[1]; }
    /// The least and the greatest x in the world at which animals stand.
    vec2 GetAnimalBounds() const;

    /// A rectangle around the room fades in and out.
    void ShowOutline(float time);
    void HideOutline(float time);

    void Fields(engine::FieldVisitor& field) override;

private:
    using Mesh = Shared::UI::CustomMeshFilter;

    vec3 TopRight() const { return Points().front(); }
    vec3 BottomLeft() const;
    void CreateSelection();
    void SetOutlineAlpha(float fraction);

    Ref<engine::PolygonCollider2D> polygonCollider;
    Ref<Mesh> wallMesh;
    Ref<Mesh> floorMesh;
    Ref<Mesh> sideWallMesh;
    /// May be nothing.
    Ref<Mesh> dividerWallMesh;
    RoomOutlineLeftSide leftSideOutline = RoomOutlineLeftSide::Straight;
    RoomOutlineRightSide rightSideOutline = RoomOutlineRightSide::StraightBasedOnRightWall;
    Ref<Mesh> leftSideOutlineWallMeshReference;
    /// Between an animal's place and the walls.
    float animalOffset = 0;

    Ref<engine::LineRenderer> selectionOutline;
    float outlineAlphaFraction = 0;
    engine::TweenSlot fading;
};

}
