#include "engine/time/Random.h"

#include <glm/geometric.hpp>
#include <random>

namespace engine {

namespace {
std::mt19937_64& Generator() {
    static std::mt19937_64 generator(std::random_device{}());
    return generator;
}
}

void Random::Seed(std::uint64_t seed) {
    Generator().seed(seed);
}

std::uint64_t Random::Bits() {
    return Generator()();
}

int Random::Int(int from, int to) {
    if (to <= from) return from;
    const auto range = static_cast<std::uint64_t>(static_cast<std::int64_t>(to) - from);
    return static_cast<int>(from + static_cast<std::int64_t>(Bits() % range));
}

float Random::Float(float from, float to) {
    constexpr std::uint64_t Steps = (1u << 24) - 1;
    const auto step = static_cast<float>(Bits() & Steps) / static_cast<float>(Steps);
    return step == 1 ? to : from + (to - from) * step;
}

vec3 Random::InSphere() {
    while (true) {
        const vec3 point(Float(-1, 1), Float(-1, 1), Float(-1, 1));
        if (glm::dot(point, point) <= 1) return point;
    }
}

}
