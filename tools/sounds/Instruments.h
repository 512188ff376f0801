#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "Sound.h"

namespace sounds {

constexpr int sampleRate = 44100;
using Samples = std::vector<float>;

/// Noise and chance that are the same in every build.
class Random {
public:
    explicit Random(std::uint64_t seed) : state(seed) {}

    /// Evenly spread between -1 and 1.
    double Next();

private:
    std::uint64_t state;
};

struct Setting {
    std::string_view name;
    double usual = 0;
    double least = 0;
    double most = 0;
};

/// To add an instrument, write its `play` and give it a line in the table of Instruments.cpp.
struct Instrument {
    std::string_view name;
    std::vector<Setting> settings;
    /// Returns the whole tone with its ringing, as loud as it likes: the mix brings all tones to one level.
    Samples (*play)(const Note&, const Part&, Random&);
    bool speaks = false;
};

std::span<const Instrument> Instruments();

/// The settings that every instrument has.
std::span<const Setting> CommonSettings();

}
