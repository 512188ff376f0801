#include "Loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <string>

namespace sounds {

namespace {

/// What is how loud in this game.
struct Level {
    std::string_view name;
    double loudness;  // dBFS
};

constexpr Level levels[] = {
    {"feast", -12},  // something is won, hatched or complete
    {"voice", -15},  // whoever speaks
    {"thing", -16},  // what happens on the board and in the house
    {"touch", -20},  // buttons, and what answers a tap
    {"song", -20},   // whoever sings, and the music that things play
    {"hum", -26},    // what runs for a while: water and motors
    {"music", -26},  // under everything, measured over the whole piece
    {"air", -30},    // what a room sounds like when nothing happens
};

/// A little below full scale, since sounds overlap.
const double loudestPeak = std::pow(10, -2.0 / 20);

/// One of the two filters that stand for head and ear.
class EarFilter {
public:
    static EarFilter Head() {
        const double gain = std::pow(10, 4.0 / 20);
        return {1681.97, 0.7072, gain, std::sqrt(gain), 1};
    }
    static EarFilter Ear() { return {38.14, 0.5003, 1, 0, 0}; }

    double operator()(double sample) {
        const double result = in[0] * sample + rest1;
        rest1 = in[1] * sample - out[0] * result + rest2;
        rest2 = in[2] * sample - out[1] * result;
        return result;
    }

private:
    /// How much passes above the pitch, around it and below it.
    EarFilter(double pitch, double narrow, double above, double around, double below) {
        const double k = std::tan(std::numbers::pi * pitch / sampleRate), all = 1 + k / narrow + k * k;
        in[0] = (above + around * k / narrow + below * k * k) / all;
        in[1] = 2 * (below * k * k - above) / all;
        in[2] = (above - around * k / narrow + below * k * k) / all;
        out[0] = 2 * (k * k - 1) / all;
        out[1] = (1 - k / narrow + k * k) / all;
    }

    double in[3], out[2];
    double rest1 = 0, rest2 = 0;
};

void Scale(Samples& samples, double factor) {
    for (float& sample : samples) sample = static_cast<float>(sample * factor);
}

}

double ReadLevel(std::string_view name) {
    std::string names;
    for (const Level& level : levels) {
        if (level.name == name) return level.loudness;
        names += (names.empty() ? "" : ", ") + std::string(level.name);
    }
    throw std::invalid_argument("there is no level '" + std::string(name) + "', only " + names);
}

double Peak(const Samples& samples) {
    double peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(static_cast<double>(sample)));
    return peak;
}

double Loudness(const Samples& samples, int channels, double seconds) {
    const std::size_t frames = samples.size() / channels;
    std::vector<double> power(frames);  // up to and with each frame
    for (int channel = 0; channel < channels; channel++) {
        EarFilter head = EarFilter::Head(), ear = EarFilter::Ear();
        double sum = 0;
        for (std::size_t i = 0; i < frames; i++) {
            const double heard = ear(head(samples[i * channels + channel]));
            power[i] += sum += heard * heard;
        }
    }

    const std::size_t stretch = seconds == whole ? frames : static_cast<std::size_t>(seconds * sampleRate);
    double loudest = 0;
    for (std::size_t i = 0; i < frames; i++) {
        loudest = std::max(loudest, power[i] - (i < stretch ? 0 : power[i - stretch]));
    }
    return 10 * std::log10(loudest / static_cast<double>(stretch));
}

void SetLoudness(Samples& samples, int channels, double loudness, double seconds) {
    if (Peak(samples) == 0) return;
    // Each time something is held back, the rest may rise a little.
    for (int round = 0; round < 4; round++) {
        Scale(samples, std::pow(10, (loudness - Loudness(samples, channels, seconds)) / 20));
        HoldBack(samples, channels, loudestPeak);
    }
}

void HoldBack(Samples& samples, int channels, double allowed) {
    if (Peak(samples) <= allowed) return;

    const std::size_t frames = samples.size() / channels;
    const double ahead = std::exp(-1 / (0.005 * sampleRate)), after = std::exp(-1 / (0.2 * sampleRate));
    std::vector<double> loudness(frames);
    for (std::size_t i = 0; i < samples.size(); i++) {
        double& here = loudness[i / channels];
        here = std::max(here, std::abs(static_cast<double>(samples[i])));
    }

    double held = 0;
    for (std::size_t i = 2 * frames; i-- > 0;) {
        held = loudness[i % frames] = std::max(loudness[i % frames], held * ahead);
    }
    for (std::size_t i = 0; i < 2 * frames; i++) {
        held = loudness[i % frames] = std::max(loudness[i % frames], held * after);
    }
    for (std::size_t i = 0; i < samples.size(); i++) {
        samples[i] *= static_cast<float>(allowed / std::max(loudness[i / channels], allowed));
    }
}

}
