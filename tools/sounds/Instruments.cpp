#include "Instruments.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <numbers>

#include "Envelopes.h"
#include "Filters.h"
#include "Lasting.h"
#include "Voice.h"

namespace sounds {

namespace {

constexpr double middleC = 261.63;
constexpr double highestPartial = 16000;

/// A hand that stops the string when the note is over.
double Damped(double time, const Note& note, double seconds) {
    return time <= note.length ? 1 : Decay(time - note.length, seconds);
}

// ---- struck bars ----

struct Partial {
    double ratio;  // to the pitch
    double loudness;
    double ring;  // to the ringing of the lowest partial
};

Samples StruckBar(const Note& note, std::initializer_list<Partial> partials, double ring, double hardness) {
    Samples samples(Count(ring * 1.2));
    for (const Partial& partial : partials) {
        const double pitch = note.pitch * partial.ratio;
        if (pitch > highestPartial) continue;

        const double loudness = partial.ratio > 1 ? partial.loudness * hardness : partial.loudness;
        for (std::size_t i = 0; i < samples.size(); i++) {
            const double time = static_cast<double>(i) / sampleRate;
            samples[i] += loudness * Decay(time, ring * partial.ring) * Sine(pitch * time);
        }
    }
    for (std::size_t i = 0; i < Count(0.002); i++)
        samples[i] *= Rise(static_cast<double>(i) / sampleRate, 0.002);
    return samples;
}

Samples Marimba(const Note& note, const Part& part, Random& random) {
    const double ring = part.Setting("ring") * std::pow(middleC / note.pitch, 0.5);
    Samples samples =
        StruckBar(note, {{1, 1, 1}, {3.98, 0.3, 0.3}, {9.7, 0.1, 0.12}}, ring, part.Setting("hard"));

    // The mallet's head.
    LowPass felt(1800);
    for (std::size_t i = 0; i < std::min(samples.size(), Count(0.015)); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        samples[i] +=
            0.5 * part.Setting("hard") * Rise(time, 0.001) * Decay(time, 0.012) * felt(random.Next());
    }
    return samples;
}

Samples Glockenspiel(const Note& note, const Part& part, Random&) {
    const double ring = part.Setting("ring") * std::pow(4 * middleC / note.pitch, 0.4);
    // Two lowest partials side by side make it shimmer.
    return StruckBar(note, {{1, 0.7, 1}, {1.0012, 0.3, 0.9}, {2.756, 0.3, 0.45}, {5.404, 0.12, 0.2}}, ring,
                     part.Setting("hard"));
}

// ---- strings ----

/// A plucked string: its shape runs round a loop and loses a little, the high partials first.
Samples Ukulele(const Note& note, const Part& part, Random& random) {
    constexpr double pluckedAt = 0.22;  // of the string's length
    constexpr double softness = 0.25;
    const double round = sampleRate / note.pitch - softness;
    const auto steps = static_cast<std::size_t>(round - 0.2);
    const double rest = round - static_cast<double>(steps);
    const double allPass = (1 - rest) / (1 + rest);
    const double kept = Decay(1 / note.pitch, part.Setting("ring") * std::pow(middleC / note.pitch, 0.3));

    std::vector<double> string(steps);
    LowPass finger(part.Setting("bright")), finger2(part.Setting("bright"));
    for (int turn = 0; turn < 2;
         turn++) {  // the second turn begins where the filters ended: no step in the loop
        for (std::size_t i = 0; i < steps; i++) {
            const bool isShortSide = static_cast<double>(i) < pluckedAt * static_cast<double>(steps);
            const double shape = isShortSide ? 1 / pluckedAt : -1 / (1 - pluckedAt);
            string[i] = finger2(finger(shape + 0.3 * random.Next()));
        }
    }

    Resonance air(280, 4), top(560, 5), bridge(1250, 4);
    Samples samples(Count(note.length + 0.25));
    double before = 0, allPassIn = 0, allPassOut = 0;
    for (std::size_t i = 0; i < samples.size(); i++) {
        double& here = string[i % steps];
        const double softened = kept * ((1 - softness) * here + softness * before);
        before = here;
        allPassOut = allPass * (softened - allPassOut) + allPassIn;
        allPassIn = softened;

        const double time = static_cast<double>(i) / sampleRate;
        const double sound = here + 1.2 * air(here) + 0.9 * top(here) + 0.5 * bridge(here);
        samples[i] = sound * Rise(time, 0.002) * Damped(time, note, 0.2);
        here = allPassOut;
    }
    return samples;
}

/// Round, with enough of its upper partials to be heard from a phone's speaker.
Samples Bass(const Note& note, const Part& part, Random&) {
    const double ring = part.Setting("ring");
    Samples samples(Count(note.length + 0.2));
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        const double turns = note.pitch * time;
        const double string = Decay(time, ring) * Sine(turns) +
                              0.8 * Decay(time, ring * 0.7) * Sine(2 * turns) +
                              0.45 * Decay(time, ring * 0.4) * Sine(3 * turns) +
                              0.2 * Decay(time, ring * 0.25) * Sine(4 * turns);
        samples[i] = string * Rise(time, 0.01) * Damped(time, note, 0.15);
    }
    return samples;
}

/// Boing: the pitch swings about the note, and ever less.
Samples Spring(const Note& note, const Part& part, Random&) {
    constexpr double swingsPerSecond = 11;
    const double ring = part.Setting("ring");
    Samples samples(Count(ring * 1.2));
    double turns = 0;
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        const double swing = part.Setting("swing") * Decay(time, 1.5 * ring) * Sine(swingsPerSecond * time);
        turns += note.pitch * std::pow(2, swing / 12) / sampleRate;
        const double coil = Sine(turns) + 0.4 * Decay(time, ring * 0.5) * Sine(2 * turns) +
                            0.25 * Decay(time, ring * 0.3) * Sine(3 * turns);
        samples[i] = coil * Rise(time, 0.003) * Decay(time, ring);
    }
    return samples;
}

// ---- air and water ----

Samples Shaker(const Note&, const Part& part, Random& random) {
    const double length = part.Setting("ring");
    Resonance beads(part.Setting("bright"), 1.2), beads2(part.Setting("bright"), 1.2);
    Samples samples(Count(length * 1.3));
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        samples[i] = beads2(beads(random.Next())) * Rise(time, 0.012) * Decay(time, length);
    }
    return samples;
}

/// Lips that open: the pitch jumps up and is gone.
Samples Pop(const Note& note, const Part& part, Random&) {
    const double ring = part.Setting("ring");
    Samples samples(Count(ring * 1.2));
    double turns = 0;
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        turns += note.pitch * (1 - 0.6 * Decay(time, 0.04)) / sampleRate;
        samples[i] = Sine(turns) * Rise(time, 0.002) * Decay(time, ring);
    }
    return samples;
}

/// A drop: it rises from its pitch by `rise` semitones while it fades.
Samples Bubble(const Note& note, const Part& part, Random&) {
    const double ring = part.Setting("ring");
    Samples samples(Count(ring * 1.2));
    double turns = 0;
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        turns += note.pitch * std::pow(2, part.Setting("rise") * time / ring / 12) / sampleRate;
        samples[i] = (Sine(turns) + 0.12 * Sine(2 * turns)) * Rise(time, 0.005) * Decay(time, ring);
    }
    return samples;
}

/// Wind that follows the note's glide.
Samples Swish(const Note& note, const Part& part, Random& random) {
    Samples samples(Count(note.length));
    Resonance wind(note.pitch, part.Setting("narrow")), wind2(note.pitch, part.Setting("narrow"));
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double done = static_cast<double>(i) / static_cast<double>(samples.size());
        if (i % 32 == 0) {
            const double pitch = note.pitch * std::pow(note.glide / note.pitch, done);
            wind.Tune(pitch, part.Setting("narrow"));
            wind2.Tune(pitch, part.Setting("narrow"));
        }
        samples[i] =
            wind2(wind(random.Next())) * std::pow(std::sin(std::numbers::pi * std::pow(done, 0.7)), 2);
    }
    return samples;
}

}

double Random::Next() {
    state += 0x9e3779b97f4a7c15;
    std::uint64_t mixed = state;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
    mixed ^= mixed >> 31;
    return static_cast<double>(mixed >> 11) * 0x1p-52 - 1;
}

double Part::Setting(std::string_view name) const {
    if (const auto found = settings.find(name); found != settings.end()) return found->second;
    for (const auto list : {std::span<const sounds::Setting>(instrument->settings), CommonSettings()}) {
        for (const sounds::Setting& setting : list) {
            if (setting.name == name) return setting.usual;
        }
    }
    return 0;
}

std::span<const Instrument> Instruments() {
    // A setting's name, its usual value, the least and the most. Rings are seconds, `bright` is in Hz.
    static const std::vector<Instrument> instruments = {
        {"marimba", {{"ring", 0.9, 0.05, 4}, {"hard", 1, 0, 3}}, Marimba},
        {"glockenspiel", {{"ring", 1.6, 0.05, 6}, {"hard", 1, 0, 3}}, Glockenspiel},
        {"ukulele", {{"ring", 1.8, 0.1, 6}, {"bright", 4500, 300, 12000}}, Ukulele},
        {"bass", {{"ring", 1.6, 0.1, 6}}, Bass},
        {"spring", {{"ring", 0.5, 0.05, 2}, {"swing", 4, 0, 24}}, Spring},
        {"shaker", {{"ring", 0.09, 0.02, 1}, {"bright", 6500, 1000, 12000}}, Shaker},
        {"pop", {{"ring", 0.12, 0.02, 1}}, Pop},
        {"bubble", {{"ring", 0.16, 0.02, 1}, {"rise", 9, -24, 36}}, Bubble},
        {"swish", {{"narrow", 1.5, 0.3, 20}}, Swish},
        {"water",
         {{"many", 40, 1, 400}, {"ring", 0.06, 0.02, 0.5}, {"rise", 5, -24, 24}, {"spray", 0, 0, 4}},
         Water},
        {"motor", {{"pace", 12, 0.5, 60}, {"rough", 0.7, 0, 1}}, Motor},
        {"glass", {{"soft", 0.12, 0.01, 4}}, Glass},
        {"voice",
         {{"size", 1, 0.4, 2}, {"breath", 0.08, 0, 1}, {"bend", 2, -12, 12}, {"tremble", 0.2, 0, 3}},
         Voice,
         true},
    };
    return instruments;
}

std::span<const Setting> CommonSettings() {
    static const std::vector<Setting> settings = {
        {"volume", 1, 0, 4},     // beside the other parts
        {"pan", 0, -1, 1},       // left to right, heard in music only
        {"strum", 0.016, 0, 1},  // seconds from one note of a chord to the next
    };
    return settings;
}

}
