#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Remembers for some seconds what fingers have touched: what it does in that time is the child's doing.
class TouchedThings {
public:
    static constexpr double MEMORY = 6;

    static void Touch(SceneObject& thing);
    /// It, or something that it belongs to.
    static bool WasTouched(const SceneObject& thing);
};

}
