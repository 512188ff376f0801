#include "Lasting.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "Envelopes.h"
#include "Filters.h"

namespace sounds {

namespace {

/// Comes, stays, and goes after the note's end: with the same note behind it, the two add up to 1.
double Steady(double time, const Note& note, double seconds) {
    return Rise(time, seconds) - Rise(std::max(time - note.length, 0.0), seconds);
}

/// A long note takes whole turns only: its end then meets its beginning in step.
double InStep(double pitch, const Note& note) {
    return note.length < 1 ? pitch : std::max(std::round(pitch * note.length), 1.0) / note.length;
}

double PitchAt(double time, const Note& note) {
    if (note.glide == note.pitch) return InStep(note.pitch, note);
    return note.pitch * std::pow(note.glide / note.pitch, std::min(time / note.length, 1.0));
}

}

Samples Water(const Note& note, const Part& part, Random& random) {
    constexpr double edge = 0.08;
    constexpr std::array heights = {1.0, 1.5, 2.0, 3.0, 4.0};
    const double ring = part.Setting("ring"), rise = part.Setting("rise"), spray = part.Setting("spray");
    Samples samples(Count(note.length + std::max(edge, ring * 1.2)));

    const auto drops = static_cast<std::size_t>(std::ceil(part.Setting("many") * note.length));
    for (std::size_t drop = 0; drop < drops; drop++) {
        // One in each share of the time, anywhere in it.
        const double start = (static_cast<double>(drop) + 0.5 + 0.5 * random.Next()) * note.length /
                             static_cast<double>(drops);
        const auto height = static_cast<std::size_t>((0.5 + 0.5 * random.Next()) * heights.size());
        const double pitch = PitchAt(start, note) * heights[height];
        const double loudness = (0.6 + 0.4 * random.Next()) / std::sqrt(pitch / note.pitch);
        const std::size_t first = Count(start);
        double turns = 0;
        for (std::size_t i = 0; i < Count(ring) && first + i < samples.size(); i++) {
            const double time = static_cast<double>(i) / sampleRate;
            turns += pitch * std::pow(2, rise * time / ring / 12) / sampleRate;
            samples[first + i] += loudness * Sine(turns) * Rise(time, 0.003) * Decay(time, ring);
        }
    }

    Resonance mist(4 * note.pitch, 0.6), mist2(4 * note.pitch, 0.6);
    LowPass soft(3500);
    for (std::size_t i = 0; i < samples.size() && spray > 0; i++) {
        const double time = static_cast<double>(i) / sampleRate;
        // Noises add up by their power.
        samples[i] += spray * std::sqrt(Steady(time, note, edge)) * soft(mist2(mist(random.Next())));
    }
    return samples;
}

Samples Motor(const Note& note, const Part& part, Random& random) {
    constexpr double edge = 0.06;
    const double pace = InStep(part.Setting("pace"), note), rough = part.Setting("rough");
    LowPass wall(1500), wall2(1500);
    Samples samples(Count(note.length + edge));
    double turns = 0;
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        turns += PitchAt(time, note) / sampleRate;
        double hum = 0;
        for (int partial = 1; partial <= 8; partial++) hum += Sine(partial * turns) / partial;
        const double purr = 1 - rough * (0.5 + 0.5 * Sine(pace * time + 0.25));
        samples[i] = wall2(wall(hum + 0.1 * random.Next())) * purr * Steady(time, note, edge);
    }
    return samples;
}

Samples Glass(const Note& note, const Part& part, Random&) {
    const double soft = part.Setting("soft"), tremble = InStep(4, note);
    Samples samples(Count(note.length + soft));
    double turns = 0;
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        turns += PitchAt(time, note) / sampleRate;
        const double tone = Sine(turns) + 0.25 * Sine(2 * turns) + 0.06 * Sine(3 * turns);
        samples[i] = tone * (1 + 0.12 * Sine(tremble * time)) * Steady(time, note, soft);
    }
    return samples;
}

}
