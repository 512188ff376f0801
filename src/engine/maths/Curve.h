#pragma once
#include <vector>

#include "engine/maths/Maths.h"

namespace engine {

/// A value over time through authored keys, smooth by their tangents, constant outside of them.
struct Curve {
    struct Key {
        float time = 0;
        float value = 0;
        float in = 0;
        float out = 0;
    };
    std::vector<Key> keys;

    /// Straight from one point to the other.
    static Curve Line(vec2 from, vec2 to);
    /// Keys may come in any order.
    static Curve Through(std::vector<Key> keys);
    /// 0 without keys.
    float At(float time) const;
};

/// Colours and their strengths along 0 to 1.
struct Gradient {
    struct Key {
        float time = 0;
        Color color;
    };
    std::vector<Key> keys;

    /// White without keys.
    Color At(float share) const;
};

}
