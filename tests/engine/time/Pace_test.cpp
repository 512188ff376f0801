#include "engine/time/Pace.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

namespace engine {
namespace {

/// How many refreshes of a screen each picture is seen, once the beat has settled.
std::vector<int> RefreshesOfPictures(double rate, double work) {
    Beat beat(std::floor(rate));
    const double refresh = 1 / rate;
    std::vector<int> seen;
    double handedOver = 0, now = 0;
    int shown = 0;
    for (int picture = 0; picture < 3000; ++picture) {
        // Nobody wakes up on time, and no two pictures are alike.
        const double begun = beat.NextStart(handedOver, now) + 0.0001 * (picture % 7);
        handedOver = begun + work + 0.0001 * (picture * 7919 % 10);
        const int next = static_cast<int>(std::ceil(handedOver / refresh));
        now = next * refresh;
        if (picture > 300) seen.push_back(next - shown);
        shown = next;
    }
    return seen;
}

TEST(Pace, EveryPictureIsSeenEquallyLong) {
    struct Case {
        double rate;
        int refreshes;
    };
    for (const auto& [rate, refreshes] :
         {Case{60, 1}, {59.94, 1}, {75, 1}, {90, 1}, {119.88, 2}, {120, 2}, {144, 2}, {240, 4}}) {
        for (const double work : {0.0005, 0.003, 0.009}) {
            const auto seen = RefreshesOfPictures(rate, work);
            EXPECT_EQ(seen, std::vector<int>(seen.size(), refreshes)) << rate << " Hz, " << work << " s";
        }
    }
}

TEST(Pace, IsKeptWhereNothingIsHeldUp) {
    for (const double rate : {60.0, 120.0}) {
        Beat beat(rate);
        double begun = 0;
        for (int picture = 0; picture < 600; ++picture) begun = beat.NextStart(begun + 0.002, begun + 0.002);
        EXPECT_NEAR(begun, 10, 0.2) << rate << " Hz";
    }
}

}
}
