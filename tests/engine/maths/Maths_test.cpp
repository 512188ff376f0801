#include "engine/maths/Maths.h"

#include <gtest/gtest.h>

#include "engine/time/Random.h"

namespace engine {
namespace {

TEST(Maths, HalvesGoToTheEvenNeighbour) {
    const std::pair<float, int> cases[] = {{0.5f, 0},  {1.5f, 2},   {2.5f, 2},
                                           {-0.5f, 0}, {-1.5f, -2}, {2.6f, 3}};
    for (const auto& [value, rounded] : cases) EXPECT_EQ(RoundToEven(value), rounded) << value;
}

TEST(Maths, VectorsAreTheSameWithinAHundredThousandth) {
    EXPECT_TRUE(AreSame(vec3(1, 2, 3), vec3(1, 2.000009f, 3)));
    EXPECT_FALSE(AreSame(vec2(1, 2), vec2(1, 2.00002f)));
}

TEST(Random, WholeNumbersLeaveOutTheUpperEndAndASeedRepeatsThem) {
    const auto draw = [] {
        Random::Seed(7);
        std::vector<int> drawn;
        for (int i = 0; i < 200; ++i) drawn.push_back(Random::Int(-1, 2));
        return drawn;
    };
    const std::vector<int> drawn = draw();
    EXPECT_EQ(drawn, draw());
    EXPECT_EQ(*std::ranges::min_element(drawn), -1);
    EXPECT_EQ(*std::ranges::max_element(drawn), 1);
    EXPECT_EQ(Random::Int(3, 3), 3);
}

}
}
