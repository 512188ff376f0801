#pragma once
#include <cmath>
#include <numbers>

#include "Instruments.h"

namespace sounds {

/// The sine of a number of whole turns.
inline double Sine(double turns) {
    return std::sin(2 * std::numbers::pi * (turns - std::floor(turns)));
}

/// Takes the edge off everything above a pitch.
class LowPass {
public:
    explicit LowPass(double pitch) : share(1 - std::exp(-2 * std::numbers::pi * pitch / sampleRate)) {}

    double operator()(double sample) { return value += share * (sample - value); }

private:
    double share;
    double value = 0;
};

/// Lets through what lies around a pitch: the narrower, the longer it rings.
class Resonance {
public:
    Resonance(double pitch, double narrow) { Tune(pitch, narrow); }

    void Tune(double pitch, double narrow) {
        const double angle = 2 * std::numbers::pi * std::min(pitch, 0.45 * sampleRate) / sampleRate;
        const double width = std::sin(angle) / (2 * narrow);
        gain = width / (1 + width);
        first = 2 * std::cos(angle) / (1 + width);
        second = (width - 1) / (1 + width);
    }

    double operator()(double sample) {
        const double result = gain * (sample - in2) + first * out1 + second * out2;
        in2 = in1, in1 = sample;
        out2 = out1, out1 = result;
        return result;
    }

private:
    double gain = 0, first = 0, second = 0;
    double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
};

}
