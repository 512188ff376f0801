#pragma once
#include <memory>

#include "engine/maths/Curve.h"

namespace engine {

// clang-format off
enum class Ease {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce
};
// clang-format on

/// The share of the way at a share of the time, both from 0 to 1. Back leaves that range on its way.
float Eased(Ease ease, float time);

/// One of the named easings or an authored curve.
class Easing {
public:
    Easing(Ease ease = Ease::Linear) : ease(ease) {}
    Easing(std::shared_ptr<const Curve> curve) : curve(std::move(curve)) {}
    float At(float time) const { return curve ? curve->At(time) : Eased(ease, time); }

private:
    Ease ease = Ease::Linear;
    std::shared_ptr<const Curve> curve;
};

}
