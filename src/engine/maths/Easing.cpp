#include "engine/maths/Easing.h"

#include <numbers>

namespace engine {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float Bounced(float t) {
    constexpr float Strength = 7.5625f;
    constexpr float Length = 2.75f;
    struct Hop {
        float end, middle, height;
    };
    for (const Hop& hop : {Hop{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}}) {
        const float at = t - hop.middle / Length;
        if (t < hop.end / Length) return Strength * at * at + hop.height;
    }
    const float at = t - 2.625f / Length;
    return Strength * at * at + 0.984375f;
}

// Each family is written once, as it starts slowly; the others follow from it.
float Slow(Ease ease, float t) {
    // clang-format off
    switch (ease) {
        case Ease::InSine: return 1 - std::cos(t * Pi / 2);
        case Ease::InQuad: return t * t;
        case Ease::InCubic: return t * t * t;
        case Ease::InQuart: return t * t * t * t;
        case Ease::InQuint: return t * t * t * t * t;
        case Ease::InExpo: return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
        case Ease::InCirc: return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        case Ease::InBack: return t * t * (2.70158f * t - 1.70158f);
        case Ease::InBounce: return 1 - Bounced(1 - t);
        default: return t;
    }
    // clang-format on
}

}

float Eased(Ease ease, float time) {
    if (ease == Ease::Linear || time <= 0 || time >= 1) return std::clamp(time, 0.0f, 1.0f);
    // In, Out and InOut of a family follow each other in the enumeration.
    const int kind = (static_cast<int>(ease) - 1) % 3;
    const auto in = static_cast<Ease>(static_cast<int>(ease) - kind);
    if (kind == 0) return Slow(in, time);
    if (kind == 1) return 1 - Slow(in, 1 - time);
    return time < 0.5f ? Slow(in, time * 2) / 2 : 1 - Slow(in, 2 - time * 2) / 2;
}

}
