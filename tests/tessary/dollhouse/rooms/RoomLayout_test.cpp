#include "engine/physics/Collider2D.h"
#include "tessary/dollhouse/rooms/layout/DollhouseRoomOutline.h"
#include "tessary/dollhouse/rooms/layout/DollhouseRoomScaler.h"
#include "tessary/shared/ui/scenery/CustomMeshFilter.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Dollhouse {

/// A room whose floor is wider at its front, with a divider at the right.
class RoomLayout : public Shared::UI::UiKit {
protected:
    SceneObject& MakeRoom(const std::string& outline, const std::string& scaler = "") {
        return Make(R"({
            "PolygonCollider2D": {},
            "DollhouseRoomOutline": {
                "polygonCollider": "#", "wallMesh": "#Wall", "floorMesh": "#Floor", "sideWallMesh": "#Side", "dividerWallMesh": "#Divider",
                "animalOffset": 0.5)" +
                        outline + R"(
            },
            "DollhouseRoomScaler": {
                "wallMesh": "#Wall", "floorMesh": "#Floor", "sideWallMesh": "#Side", "dividerWallMesh": "#Divider", "outline": "#")" +
                        scaler + R"(
            },
            "children": [
                { "name": "Wall", "MeshRenderer": {}, "CustomMeshFilter": { "verts": [[0, 1, 0], [5, 1, 0], [0, 4, 0], [5, 4, 0]] } },
                { "name": "Floor", "MeshRenderer": {}, "CustomMeshFilter": { "verts": [[-1, 0, 0], [6, 0, 0], [0, 1, 0], [5, 1, 0]] } },
                { "name": "Side", "MeshRenderer": {}, "CustomMeshFilter": { "verts": [[5, 1, 0], [6, 0.5, 0], [5, 4, 0], [6, 4.5, 0]] } },
                { "name": "Divider", "MeshRenderer": {}, "CustomMeshFilter": { "verts": [[6, 0.5, 0], [7, 0.25, 0], [6, 4.5, 0], [7, 5, 0]] } }
            ]
        })",
                    &root);
    }
    static std::vector<vec2> Flat(const std::vector<vec3>& points) { return {points.begin(), points.end()}; }
};

TEST_F(RoomLayout, AnOutlineFollowsTheCornersOfWallsAndFloor) {
    const struct {
        std::string sides;
        std::vector<vec2> points;
        vec2 animals;
    } cases[] = {
        {R"(, "leftSideOutline": "Default", "rightSideOutline": "Default")",
         {{7, 5}, {0, 5}, {0, 1}, {-1, 0}, {6, 0}, {7, 0.25f}, {7, 5}},
         {-0.5f, 6.5f}},
        {R"(, "leftSideOutline": "Straight", "rightSideOutline": "StraightBasedOnFloor")",
         {{7, 5}, {-1, 5}, {-1, 0}, {6, 0}, {6, 5}},
         {-0.5f, 5.5f}},
        {R"(, "rightSideOutline": "StraightBasedOnRightWall")",
         {{7, 5}, {-1, 5}, {-1, 0}, {7, 0}, {7, 5}},
         {-0.5f, 6.5f}},
    };
    for (const auto& expected : cases) {
        const auto& outline = MakeRoom(expected.sides).Get<DollhouseRoomOutline>();
        EXPECT_EQ(Flat(outline.Points()), expected.points) << expected.sides;
        EXPECT_EQ(outline.GetAnimalBounds(), expected.animals) << expected.sides;
    }
}

TEST_F(RoomLayout, WithoutItsDividerARoomEndsAtTheSideWall) {
    SceneObject& room = MakeRoom("", R"(, "extendSideWall": true)");
    room.Get<DollhouseRoomScaler>().UpdateRoomDivider();
    EXPECT_FALSE(room.Child("Divider")->IsActive());
    const auto& side = room.Child("Side")->Get<Shared::UI::CustomMeshFilter>().verts;
    EXPECT_EQ(vec2(side[MESH_BOTTOM_RIGHT_INDEX]), vec2(5, 0)) << "narrower than the floor by the divider";
    EXPECT_EQ(vec2(side[MESH_TOP_RIGHT_INDEX]), vec2(5, 5));
    EXPECT_EQ(room.Child("Wall")->Get<Shared::UI::CustomMeshFilter>().verts[MESH_TOP_LEFT_INDEX].y, 6);
    EXPECT_TRUE(room.Get<engine::PolygonCollider2D>().Contains(vec2(4.9f, 4.9f)));
    EXPECT_FALSE(room.Get<engine::PolygonCollider2D>().Contains(vec2(5.1f, 4.9f)));
}

TEST_F(RoomLayout, ARoomGrowsToTheLeft) {
    SceneObject& room =
        MakeRoom("", R"(, "roomLeftWallLocalPosX": -3, "roomLeftFloorLengthDifferenceX": -0.5)");
    auto& area = room.Get<engine::PolygonCollider2D>();
    room.Get<DollhouseRoomScaler>().UpdateRoomScale();
    EXPECT_TRUE(area.Contains(vec2(-3.4f, 0.1f)));
    EXPECT_FALSE(area.Contains(vec2(-3.6f, 0.1f)));
}

}
