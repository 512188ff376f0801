#include "tessary/shared/maths/Placement.h"

#include <gtest/gtest.h>

#include "tessary/shared/maths/MathHelper.h"

namespace Tessary::Shared {
namespace {

using engine::vec2;
using engine::vec3;

void ExpectNear(const std::vector<vec3>& actual, const std::vector<vec3>& expected) {
    ASSERT_EQ(actual.size(), expected.size());
    for (std::size_t i = 0; i < actual.size(); ++i)
        EXPECT_LT(glm::length(actual[i] - expected[i]), 1e-4f)
            << i << ": " << actual[i].x << ", " << actual[i].y;
}

TEST(HexPlacement, FillsRowsRoundTheCentre) {
    HexPlacementSettings settings{.hexCount = 5};
    ExpectNear(HexPlacement::GetPositions(vec3(0), settings),
               {{-1, -0.5f, 0}, {0, -0.5f, 0}, {1, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}});
    settings.style = HexPlacementStyle::TopToBottom;
    ExpectNear(HexPlacement::GetPositions(vec3(0), settings, 4),
               {{-1, 0, 0}, {0, 0, 0}, {1, 0, 0}, {-0.5f, -1, 0}});
}

TEST(HexPlacement, EndsEvenWhenARowCanHoldNothing) {
    for (const bool allow : {false, true})
        EXPECT_EQ(HexPlacement::GetPositions(
                      vec3(0), {.maxHexCountPerRow = 0, .allowMaxCountInOffsetRows = allow, .hexCount = 3})
                      .size(),
                  3u);
}

TEST(CirclePlacement, CentresThingsOnTheArc) {
    const auto positions = CirclePlacement::GetPositions(vec3(0), {.pointCount = 5}, 3);
    const float side = std::sqrt(0.5f);
    ExpectNear(positions, {{-side, side, 0}, {0, 1, 0}, {side, side, 0}});
}

TEST(MathHelper, ArcsFallOnPastTheirEnd) {
    EXPECT_FLOAT_EQ(MathHelper::Parabola(vec3(0), vec3(2, 0, 0), 2, 0.5f).y, 2);
    const vec3 beyond = MathHelper::Parabola(vec3(0), vec3(2, 0, 0), 2, 1.2f);
    EXPECT_FLOAT_EQ(beyond.x, 2);
    EXPECT_NEAR(beyond.y, -1.92f, 1e-4f);
}

TEST(MathHelper, MeasuresAnglesAndCrossings) {
    EXPECT_NEAR(MathHelper::AngleBetween({1, 0, 0}, {0, 1, 0}), 90, 1e-4f);
    EXPECT_NEAR(MathHelper::AngleBetween({0, 1, 0}, {1, 0, 0}), -90, 1e-4f);
    const auto crossing = MathHelper::LinesIntersectingNow({0, 0}, {2, 2}, {0, 2}, {2, 0});
    EXPECT_TRUE(crossing.isIntersecting);
    EXPECT_EQ(crossing.pos, vec2(1, 1));
    EXPECT_FALSE(MathHelper::LinesIntersectingNow({0, 0}, {1, 0}, {0, 1}, {1, 1}).isIntersecting);
}

}
}
