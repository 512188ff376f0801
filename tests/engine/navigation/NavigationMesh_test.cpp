#include "engine/navigation/NavigationMesh.h"

#include <gmock/gmock.h>
#include <glm/geometric.hpp>

namespace engine {

TEST(NavigationMesh, TheWayThroughTheGardenLeadsRoundThePool) {
    const auto garden = Asset<NavigationMesh>::Load("garden");
    ASSERT_TRUE(garden);

    const vec3 left(1, -6, -1.4f), right(10, -6, -1.4f), water(5.4f, -6, -1.4f);
    const auto nearest = garden->Nearest({-5, -5.5f, -1.4f}, 1);
    ASSERT_TRUE(nearest);
    EXPECT_NEAR(nearest->y, -6, 0.3f) << "the ground rises as it goes back";
    EXPECT_FALSE(garden->Nearest({-5, -2, -1.4f}, 1)) << "too high above it";
    EXPECT_FALSE(garden->Nearest(water, 0.5f));

    const auto corners = garden->FindPath(left, right);
    ASSERT_GE(corners.size(), 3u);
    EXPECT_LT(glm::distance(corners.back(), right), 0.3f);
    for (const vec3& corner : corners)
        if (std::abs(corner.x - water.x) < 2.2f) EXPECT_GT(corner.z, -0.75f);
    EXPECT_THAT(garden->FindPath(left, {0, 20, 0}), testing::IsEmpty());
}

TEST(NavigationMesh, AMissingGroundIsNamed) {
    std::string error;
    EXPECT_FALSE(NavigationMesh::Read("moon", error));
    EXPECT_THAT(error, testing::HasSubstr("\"moon\""));
}

}
