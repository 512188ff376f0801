#pragma once
#include <algorithm>

#include "engine/maths/Maths.h"

namespace Tessary::Shared::Bezier {

struct BezierPoints {
    engine::vec3 initPoint{0};
    engine::vec3 secondPoint{0};
    engine::vec3 thirdPoint{0};
    engine::vec3 targetPoint{0};
};

/// From a to c, drawn towards b; in 2D and 3D, t from 0 to 1.
template <class Vector>
Vector EvaluateQuadratic(Vector a, Vector b, Vector c, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    return engine::Mix(engine::Mix(a, b, t), engine::Mix(b, c, t), t);
}
/// From a to d, drawn towards b and then c.
template <class Vector>
Vector EvaluateCubic(Vector a, Vector b, Vector c, Vector d, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    return engine::Mix(EvaluateQuadratic(a, b, c, t), EvaluateQuadratic(b, c, d, t), t);
}

}
