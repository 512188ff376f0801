#include "engine/navigation/NavigationMesh.h"

#include <gmock/gmock.h>
#include <glm/geometric.hpp>

namespace engine {

TEST(NavigationMesh, TheWayThroughTheGardenLeadsRoundThePond) {
    const auto garden = Asset<NavigationMesh>::Load("garden");
    ASSERT_TRUE(garden);

    const vec3 left(-5, -4, -2), right(5, -4, -2);
    const auto nearest = garden->Nearest({-5, -3.5f, -2}, 1);
    ASSERT_TRUE(nearest);
    EXPECT_NEAR(nearest->y, -4, 0.3f) << "the ground rises as it goes back";
    EXPECT_FALSE(garden->Nearest({-5, 0, -2}, 1)) << "too high above it";
    EXPECT_FALSE(garden->Nearest({0, -4.2f, -2.4f}, 0.5f)) << "in the pond";

    const auto path = garden->FindPath(left, right);
    ASSERT_TRUE(path.isFound);
    ASSERT_GE(path.corners.size(), 3u);
    EXPECT_LT(glm::distance(path.corners.back(), right), 0.3f);
    for (const vec3& corner : path.corners)
        if (std::abs(corner.x) < 1) EXPECT_GT(corner.z, -0.85f);
    EXPECT_FALSE(garden->FindPath(left, {0, 20, 0}).isFound);
}

TEST(NavigationMesh, AMissingGroundIsNamed) {
    std::string error;
    EXPECT_FALSE(NavigationMesh::Read("moon", error));
    EXPECT_THAT(error, testing::HasSubstr("\"moon\""));
}

}
