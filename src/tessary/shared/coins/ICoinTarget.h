#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// What coins fly to.
class ICoinTarget {
public:
    /// In the world.
    virtual vec3 GetCoinTargetPosition() const = 0;

protected:
    ~ICoinTarget() = default;
};

}
