#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "engine/sound/AudioListener.h"
#include "engine/sound/SoundThread.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

std::vector<HeardSound> heard;

bool GivesWayLater(const HeardSound& a, const HeardSound& b) {
    return a.gain != b.gain ? a.gain > b.gain : a.number > b.number;
}

/// Those that gave way to others of their kind. They would only come back in their middle.
std::set<std::uint64_t> gone;

/// Among sounds of one kind, those that are to be heard first.
bool IsWorthMore(const HeardSound& a, const HeardSound& b) {
    const auto loudness = [](const HeardSound& sound) { return std::lround(std::log2(sound.gain)); };
    if (loudness(a) != loudness(b)) return loudness(a) > loudness(b);
    const auto isInFirstHalf = [](const HeardSound& sound) {
        return !sound.loops && sound.time < sound.length / 2;
    };
    if (isInFirstHalf(a) != isInFirstHalf(b)) return isInFirstHalf(a);
    return isInFirstHalf(a) ? a.number < b.number : a.number > b.number;
}

/// Whether one of its kind that has come to `time` began with it, or a frame or two apart. The ear takes both
/// for one sound at twice its volume.
bool IsTogether(const HeardSound& sound, double time) {
    constexpr double Together = 0.04;
    const double apart = std::abs(sound.time - time);
    return apart < Together || (sound.loops && sound.length - apart < Together);
}

void ThinOut(std::vector<HeardSound>& sounds) {
    std::set<std::uint64_t> stillThere;
    for (const HeardSound& sound : sounds) stillThere.insert(sound.number);
    std::erase_if(gone, [&](std::uint64_t number) { return !stillThere.contains(number); });
    std::erase_if(sounds, [](const HeardSound& sound) { return gone.contains(sound.number); });

    std::ranges::sort(sounds, IsWorthMore);
    std::map<const SampleSource*, std::vector<double>> timesOf;
    std::erase_if(sounds, [&](const HeardSound& sound) {
        std::vector<double>& times = timesOf[sound.samples.get()];
        const bool isHeard = std::ranges::any_of(times, [&](double time) { return IsTogether(sound, time); });
        if (!isHeard && times.size() < Mixer::MaximumAlike) {
            times.push_back(sound.time);
            return false;
        }
        if (!sound.loops) gone.insert(sound.number);
        return true;
    });
}

}

std::uint64_t Mixer::NextNumber() {
    static std::uint64_t last = 0;
    return ++last;
}

void Mixer::Hear(HeardSound sound) {
    heard.push_back(std::move(sound));
}

void Mixer::Silence() {
    heard.clear();
    SoundThread::Play({});
}

void Mixer::HandOver() {
    for (HeardSound& sound : heard) sound.gain *= AudioListener::Volume();
    std::erase_if(heard, [](const HeardSound& sound) { return sound.gain <= 0; });
    ThinOut(heard);
    std::ranges::sort(heard, GivesWayLater);
    if (heard.size() > MaximumVoices) heard.resize(MaximumVoices);
    SoundThread::Play(std::exchange(heard, {}));
}

struct MixerSteps {
    // Before the drawing, which may wait for the screen.
    static inline const AtStep registered{Step::Mixing, &Mixer::HandOver};
};

}
