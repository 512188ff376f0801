#include "engine/sound/Mixer.h"

#include <algorithm>
#include <map>

#include "engine/sound/AudioListener.h"
#include "engine/sound/SoundThread.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

std::vector<HeardSound> heard;

bool GivesWayLater(const HeardSound& a, const HeardSound& b) {
    return a.gain != b.gain ? a.gain > b.gain : a.number > b.number;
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
    std::ranges::sort(heard, GivesWayLater);
    std::map<const SampleSource*, std::size_t> alike;
    std::erase_if(heard,
                  [&](const HeardSound& sound) { return ++alike[sound.samples.get()] > MaximumAlike; });
    if (heard.size() > MaximumVoices) heard.resize(MaximumVoices);
    SoundThread::Play(std::exchange(heard, {}));
}

struct MixerSteps {
    // Before the drawing, which may wait for the screen.
    static inline const AtStep registered{Step::RectChanges, &Mixer::HandOver};
};

}
