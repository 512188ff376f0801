#include "Mix.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "Filters.h"
#include "Loudness.h"

namespace sounds {

namespace {

constexpr double silence = 0.001;  // of the peak
constexpr double moment = 0.1;     // seconds: about as long as the ear adds up what it hears

void Scale(Samples& samples, double factor) {
    for (float& sample : samples) sample = static_cast<float>(sample * factor);
}

std::uint64_t Seed(std::string_view text) {
    std::uint64_t seed = 0;
    for (const char letter : text) seed = seed * 131 + static_cast<unsigned char>(letter);
    return seed;
}

/// A small wooden room: four echoes that feed one another and lose their high partials at the walls.
class Room {
public:
    std::array<double, 2> operator()(double left, double right) {
        std::array<double, 4> back;
        for (std::size_t i = 0; i < back.size(); i++) back[i] = walls[i](echoes[i][time % echoes[i].size()]);
        const double half = (back[0] + back[1] + back[2] + back[3]) / 2;
        for (std::size_t i = 0; i < back.size(); i++) {
            const double in = i % 2 == 0 ? left : right;
            echoes[i][time % echoes[i].size()] = in + 0.8 * (back[i] - half);
        }
        time++;
        return {back[0] + back[2], back[1] + back[3]};
    }

private:
    std::array<std::vector<double>, 4> echoes = {std::vector<double>(1087), std::vector<double>(1283),
                                                 std::vector<double>(1447), std::vector<double>(1663)};
    std::array<LowPass, 4> walls = {LowPass(4200), LowPass(3900), LowPass(3600), LowPass(3300)};
    std::size_t time = 0;
};

/// Stereo, as long as given; what goes beyond the end of a loop lands at its beginning.
Samples Play(const Sound& sound, std::size_t frames) {
    Samples mix(2 * frames);
    for (std::size_t line = 0; line < sound.parts.size(); line++) {
        const Part& part = sound.parts[line];
        Random random(Seed(sound.path) + line);
        // As far from the middle, as much softer on the other side; equally loud wherever it stands.
        const double side = sound.kind == Kind::Music ? part.Setting("pan") : 0;
        const double angle = (side + 1) * std::numbers::pi / 4;
        const double left = std::cos(angle), right = std::sin(angle);

        for (const Note& note : part.notes) {
            Samples tone = part.instrument->play(note, part, random);
            // Nobody plays like a clock.
            const double late = sound.GoesRound() ? 0.004 + 0.004 * random.Next() : 0;
            const double loudness = note.loudness * (sound.GoesRound() ? 1 + 0.1 * random.Next() : 1);
            const double peak = Peak(tone);
            if (peak > 0) Scale(tone, part.Setting("volume") * loudness / peak);

            const auto start = static_cast<std::size_t>((note.start + late) * sampleRate);
            for (std::size_t i = 0; i < tone.size(); i++) {
                std::size_t frame = start + i;
                if (sound.GoesRound()) frame %= frames;
                if (frame >= frames) break;
                mix[2 * frame] += static_cast<float>(tone[i] * left);
                mix[2 * frame + 1] += static_cast<float>(tone[i] * right);
            }
        }
    }
    return mix;
}

void AddRoom(Samples& mix, const Sound& sound) {
    if (sound.room == 0) return;

    Room room;
    const Samples dry = mix;
    // A loop enters the room twice: the second time its own end still sounds there.
    for (int round = sound.GoesRound() ? 0 : 1; round < 2; round++) {
        for (std::size_t i = 0; i < dry.size(); i += 2) {
            const auto echo = room(dry[i], dry[i + 1]);
            mix[i] = static_cast<float>(dry[i] + sound.room * echo[0]);
            mix[i + 1] = static_cast<float>(dry[i + 1] + sound.room * echo[1]);
        }
    }
}

/// Lets an effect end where it has faded, or fades it where it would become too long.
void End(Samples& samples) {
    const double heard = silence * Peak(samples);
    const auto last =
        std::find_if(samples.rbegin(), samples.rend(), [&](float s) { return std::abs(s) > heard; });
    const auto natural = static_cast<std::size_t>(samples.rend() - last);
    const bool isCut = natural == samples.size();
    samples.resize(std::max(natural, static_cast<std::size_t>(shortestEffect * sampleRate)));

    const auto fade = static_cast<std::size_t>((isCut ? 0.2 : 0.01) * sampleRate);
    for (std::size_t i = 0; i < fade; i++) {
        const double left = static_cast<double>(i) / static_cast<double>(fade);
        samples[samples.size() - 1 - i] *= static_cast<float>(0.5 - 0.5 * std::cos(std::numbers::pi * left));
    }
}

}

Recording Mix(const Sound& sound) {
    Samples samples = Play(sound, static_cast<std::size_t>(std::lround(sound.length * sampleRate)));
    AddRoom(samples, sound);

    if (sound.kind == Kind::Music) {
        // Without its few loudest moments the rest of it is heard better.
        HoldBack(samples, 2, 0.5 * Peak(samples));
        SetLoudness(samples, 2, sound.loudness, whole);
        return {2, std::move(samples)};
    }
    for (std::size_t i = 0; i < samples.size() / 2; i++) samples[i] = samples[2 * i] + samples[2 * i + 1];
    samples.resize(samples.size() / 2);
    if (sound.kind == Kind::Effect) End(samples);
    SetLoudness(samples, 1, sound.loudness, moment);
    return {1, std::move(samples)};
}

}
