/*
 * Sings one note's syllable by sending a buzzing throat and filtered noise through four resonances
 * in a row. Spell lays the letters out in time; Voice then goes through the samples, lets mouth,
 * hum and breath drift towards the current letter, and works out pitch, tone and fade. The filters
 * and the count of turns carry their state from one sample to the next, so the samples have to be
 * made in order.
 */
#include "Voice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "Filters.h"

namespace sounds {

namespace {

/// How the mouth stands for a letter: the three pitches at which it resounds, and what comes through it.
struct Letter {
    char name;
    std::array<double, 3> mouth;  // Hz; all 0 takes the next letter's
    double hum;
    double breath;
    double seconds;  // 0 for vowels: they share what the others leave
};

constexpr Letter letters[] = {
    {'a', {800, 1250, 2600}, 1, 0, 0},        {'e', {480, 2000, 2650}, 1, 0, 0},
    {'i', {310, 2350, 3100}, 1, 0, 0},        {'o', {500, 880, 2500}, 1, 0, 0},
    {'u', {330, 760, 2300}, 1, 0, 0},         {'b', {250, 800, 2200}, 0.08, 0, 0.025},
    {'d', {250, 1700, 2600}, 0.08, 0, 0.025}, {'h', {0, 0, 0}, 0.1, 1.2, 0.045},
    {'k', {300, 1900, 2300}, 0, 1.5, 0.025},  {'l', {360, 1150, 2700}, 0.5, 0, 0.045},
    {'m', {260, 1000, 2200}, 0.35, 0, 0.05},  {'n', {260, 1500, 2500}, 0.35, 0, 0.05},
    {'p', {300, 800, 2200}, 0, 1.2, 0.02},    {'t', {300, 1800, 2700}, 0, 1.8, 0.02},
    {'w', {310, 680, 2200}, 0.6, 0, 0.05},    {'y', {280, 2300, 3000}, 0.6, 0, 0.05},
};

constexpr double fadeOut = 0.08;  // seconds, half of it before the note's end

/// One resonance of the mouth. Low pitches pass, so that several in a row make a vowel.
class Formant {
public:
    // A width above 0 keeps the radius below 1, so that the ringing dies away. The past outputs
    // stay, which lets the pitch move while sound passes through.
    void Tune(double pitch, double width) {
        const double radius = std::exp(-std::numbers::pi * width / sampleRate);
        first = 2 * radius * std::cos(2 * std::numbers::pi * pitch / sampleRate);
        second = -radius * radius;
    }

    double operator()(double sample) {
        // The first factor makes up for the feedback: a steady input of 1 settles at 1, whatever
        // the tuning.
        const double result = (1 - first - second) * sample + first * out1 + second * out2;
        out2 = out1, out1 = result;
        return result;
    }

private:
    double first = 0, second = 0;
    double out1 = 0, out2 = 0;
};

/// All partials of the throat up to the limit of hearing, each a little softer than the one below.
double Hum(double turns, double pitch) {
    const double angle = 2 * std::numbers::pi * (turns - std::floor(turns));
    const double twice = 2 * std::cos(angle);
    double before = 0, sine = std::sin(angle), sum = 0;
    // Each sine follows from the two before it: sin((n+1)x) = 2 cos(x) sin(nx) - sin((n-1)x). The
    // pitch must be above 0 for the loop to end; at 440 Hz it adds 27 partials, as the 28th would
    // lie at 12320 Hz.
    for (int partial = 1; partial * pitch < 12000; partial++) {
        sum += sine / partial;
        const double next = twice * sine - before;
        before = sine, sine = next;
    }
    return sum;
}

/// The letters of a syllable, each with the time at which it begins.
std::vector<std::pair<double, Letter>> Spell(const Note& note) {
    std::vector<std::pair<double, Letter>> spelt;
    double left = note.length;
    int vowels = 0;
    for (const char name : note.syllable) {
        // Every character has to be one of SpokenLetters, because the search result is
        // dereferenced as it is.
        spelt.emplace_back(0, *std::ranges::find(letters, name, &Letter::name));
        left -= spelt.back().second.seconds;
        vowels += spelt.back().second.seconds == 0;
    }
    double time = 0;
    for (std::size_t i = 0; i < spelt.size(); i++) {
        auto& [start, letter] = spelt[i];
        start = time;
        // For "ma" in 0.3 s, m takes 0.05 and a the remaining 0.25. Where consonants use up the
        // note, the vowels still share 0.02 s. Without vowels the division is never reached.
        time += letter.seconds > 0 ? letter.seconds : std::max(left, 0.02) / vowels;
        if (letter.mouth[0] == 0 && i + 1 < spelt.size()) letter.mouth = spelt[i + 1].second.mouth;
    }
    return spelt;
}

}

std::string_view SpokenLetters() {
    static const std::string names = [] {
        std::string all;
        for (const Letter& letter : letters) all += letter.name;
        return all;
    }();
    return names;
}

Samples Voice(const Note& note, const Part& part, Random& random) {
    const auto spelt = Spell(note);
    const double size = part.Setting("size");
    std::array<Formant, 4> formants;
    // The mouth begins in place for the first letter, so the syllable needs at least one; hum and
    // breath rise from 0.
    std::array<double, 3> mouth = spelt.front().second.mouth;
    double hum = 0, breath = 0, turns = 0;
    LowPass air(6000);

    Samples samples(static_cast<std::size_t>((note.length + fadeOut) * sampleRate));
    std::size_t spoken = 0;
    for (std::size_t i = 0; i < samples.size(); i++) {
        const double time = static_cast<double>(i) / sampleRate;
        while (spoken + 1 < spelt.size() && spelt[spoken + 1].first <= time) spoken++;
        const Letter& letter = spelt[spoken].second;

        // Lips and tongue need about 12 ms.
        constexpr double haste = 1 / (0.012 * sampleRate);
        for (std::size_t k = 0; k < mouth.size(); k++) mouth[k] += haste * (letter.mouth[k] - mouth[k]);
        // Throat and breath follow faster than the mouth, in about 8 and 4 ms.
        hum += 1.5 * haste * (letter.hum - hum);
        breath += 3 * haste * (letter.breath + part.Setting("breath") * letter.hum - breath);
        // Tuning costs an exponential and a cosine, so it happens at every 16th sample, the first
        // included. A larger size lowers the resonances: at 2, 800 Hz becomes 400.
        if (i % 16 == 0) {
            for (std::size_t k = 0; k < mouth.size(); k++) {
                formants[k].Tune(mouth[k] / size, (70 + 50.0 * static_cast<double>(k)) / size);
            }
            formants[3].Tune(3700 / size, 250 / size);
        }

        const double done = std::min(time / note.length, 1.0);
        const double eased = done * done * (3 - 2 * done);
        const double semitones = -part.Setting("bend") * std::exp(-time / 0.035) +
                                 part.Setting("tremble") * std::min(time / 0.15, 1.0) * Sine(6.5 * time);
        const double pitch =
            note.pitch * std::pow(note.glide / note.pitch, eased) * std::pow(2, semitones / 12);
        // Adding up small steps keeps the wave unbroken while the pitch changes; pitch times time
        // would make it jump.
        turns += pitch / sampleRate;

        double sound = hum * Hum(turns, pitch) + 0.25 * breath * air(random.Next());
        for (Formant& formant : formants) sound = formant(sound);
        // Runs from 0 at 0.04 s before the note's end to 1 at 0.04 s after it; at the end itself
        // the cosine leaves half the loudness.
        const double over = std::clamp((time - note.length) / fadeOut + 0.5, 0.0, 1.0);
        samples[i] = sound * (1 - 0.4 * eased) * (0.5 + 0.5 * std::cos(std::numbers::pi * over));
    }
    return samples;
}

}
