#include "engine/physics/Collider3D.h"

#include "engine/Authored.h"
#include "engine/physics/Physics.h"
#include "engine/Stage.h"

namespace engine {

namespace {
class Collider3DTest : public Stage {};

constexpr vec3 Down(0, -1, 0);
}

TEST_F(Collider3DTest, ARayFindsTheGroundOnlyFromAbove) {
    Authored<Collider3D>(R"({ "BoxCollider3D": { "centre": [0, -1, 0], "size": [10, 2, 10] } })");
    EXPECT_EQ(Physics::CastRay({{1, 3, 1}, Down}), vec3(1, 0, 1));
    EXPECT_FALSE(Physics::CastRay({{1, -0.5f, 1}, Down})) << "it starts inside";
    EXPECT_FALSE(Physics::CastRay({{1, -5, 1}, Down})) << "it starts below";
    EXPECT_FALSE(Physics::CastRay({{6, 3, 0}, Down})) << "it passes by";
    EXPECT_FALSE(Physics::CastRay({{0, 3, 0}, Down}, 2.9f)) << "it is too short";

    // All six sides can be hit from outside.
    for (const vec3 side : {vec3(1, 0, 0), vec3(0, 1, 0), vec3(0, 0, 1)})
        for (const float sign : {-1.0f, 1.0f}) {
            const auto hit = Physics::CastRay({vec3(0.1f, -0.9f, 0.2f) + side * sign * 20.0f, -side * sign});
            EXPECT_TRUE(hit) << side.x << side.y << side.z << sign;
        }
}

TEST_F(Collider3DTest, AFingerFindsThePlaceOnTheTiltedBoard) {
    SceneObject& board = Instantiate(Authored(R"({ "PlaneCollider3D": { "size": [8, 8] } })"));
    board.SetPosition({0, 0, 10});
    board.SetLocalAngles({30, 0, 0});
    const auto hit = Physics::CastRay({{0, 0, 0}, {0, 0.1f, 1}}, 100);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(board.ToLocal(*hit).z, 0, 1e-5);
    EXPECT_GT(hit->y, 0.9f);
    // Seen from behind there is nothing, also when it is mirrored.
    EXPECT_FALSE(Physics::CastRay({{0, 0, 20}, {0, 0, -1}}));
    board.SetLocalScale({-1, 1, 1});
    EXPECT_TRUE(Physics::CastRay({{0, 0, 0}, {0, 0, 1}}));
    EXPECT_FALSE(Physics::CastRay({{0, 0, 20}, {0, 0, -1}}));
}

}
