#pragma once
#include <cstdint>
#include <span>
#include <utility>

#include "engine/maths/Maths.h"

namespace engine {

/// The one random generator of the game. Tests and scripted runs seed it.
class Random {
public:
    static void Seed(std::uint64_t seed);
    /// Without the upper end; `from` when the range is empty.
    static int Int(int from, int to);
    /// With both ends.
    static float Float(float from, float to);
    static float Float(vec2 range) { return Float(range.x, range.y); }
    static float Share() { return Float(0, 1); }
    static bool Chance(float probability) { return Share() < probability; }
    static std::uint64_t Bits();
    /// Anywhere within a distance of 1.
    static vec3 InSphere();

    template <class List>
    static auto& Pick(List& list) {
        return list[Int(0, static_cast<int>(std::size(list)))];
    }
    template <class List>
    static void Shuffle(List& list) {
        for (int i = static_cast<int>(std::size(list)); i > 1; --i) std::swap(list[i - 1], list[Int(0, i)]);
    }
};

}
