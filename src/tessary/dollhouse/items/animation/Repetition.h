#pragma once
#include "engine/authored/Fields.h"
#include "engine/time/Random.h"

namespace Tessary::Dollhouse {

/// How often something is repeated; `max` itself never comes up.
struct RepeatCount {
    int min = 1;
    int max = 2;

    int Pick() const { return engine::Random::Int(min, max); }
    void Fields(engine::FieldVisitor& field) {
        field("min", min);
        field("max", max);
    }
};

/// One of so many, but not the last one again if there are others.
inline int PickAnother(std::size_t count, int last) {
    const int picked = engine::Random::Int(0, static_cast<int>(count));
    return picked == last ? (picked + 1) % static_cast<int>(count) : picked;
}

}
