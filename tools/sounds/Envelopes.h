#pragma once
#include <cmath>
#include <numbers>

#include "Instruments.h"

namespace sounds {

inline std::size_t Count(double seconds) {
    return static_cast<std::size_t>(seconds * sampleRate);
}

/// Falls by 60 dB in the given time.
inline double Decay(double time, double seconds) {
    return std::pow(10.0, -3 * time / seconds);
}

/// Rises softly from 0 to 1 and stays there.
inline double Rise(double time, double seconds) {
    return time >= seconds ? 1 : 0.5 - 0.5 * std::cos(std::numbers::pi * time / seconds);
}

}
