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

TEST(Maths, MovesTowardsATargetAndNeverPastIt) {
    EXPECT_EQ(MoveTowards(1.0f, 5.0f, 3.0f), 4);
    EXPECT_EQ(MoveTowards(1.0f, -5.0f, 3.0f), -2);
    EXPECT_EQ(MoveTowards(1.0f, 2.0f, 3.0f), 2);
    EXPECT_TRUE(AreSame(MoveTowards(vec3(0), vec3(30, 40, 0), 5), vec3(3, 4, 0)));
    EXPECT_EQ(MoveTowards(vec3(1), vec3(1), 0), vec3(1));
}

TEST(Maths, TurnsTheShortWay) {
    const std::tuple<float, float, float> turns[] = {{0, 180, 180},  {0, -180, 180}, {350, 10, 20},
                                                     {10, 350, -20}, {0, 725, 5},    {180, 0, 180}};
    for (const auto& [from, to, turn] : turns) EXPECT_EQ(ShortTurn(from, to), turn) << from << " " << to;
}

TEST(Maths, SmoothDampingArrivesWithoutOvershootingAndKeepsItsHighestSpeed) {
    float place = 0;
    float velocity = 0;
    // Worked out by hand from the spring's formula.
    place = SmoothDamp(place, 10, velocity, 0.1f, 0.02f);
    EXPECT_NEAR(place, 0.61562f, 1e-4);
    EXPECT_NEAR(velocity, 53.625f, 1e-2);

    for (int frame = 0; frame < 60; ++frame) {
        const float next = SmoothDamp(place, 10, velocity, 0.1f, 1 / 60.0f);
        EXPECT_GE(next, place);
        EXPECT_LE(next, 10);
        place = next;
    }
    EXPECT_NEAR(place, 10, 1e-3);

    vec3 point(0);
    vec3 speed(0);
    for (int frame = 0; frame < 60; ++frame) {
        const vec3 next = SmoothDamp(point, {300, 400, 0}, speed, 0.1f, 1 / 60.0f, 20);
        EXPECT_LE(std::hypot(next.x - point.x, next.y - point.y), 20 / 60.0f + 1e-3f);
        point = next;
    }
    EXPECT_GT(point.y, 14);
    EXPECT_NEAR(point.y / point.x, 4 / 3.0f, 1e-3);

    float fast = 1000;
    EXPECT_EQ(SmoothDamp(0, 1, fast, 0.1f, 0.02f), 1) << "a push past the target ends there";
    EXPECT_EQ(fast, 0);

    float turning = 0;
    EXPECT_GT(SmoothDampAngle(350, 10, turning, 0.1f, 0.02f), 350);
    EXPECT_EQ(SmoothDamp(3, 4, turning = 0, 0.1f, 0), 3) << "no time, no way";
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
