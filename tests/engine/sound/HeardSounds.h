#pragma once
#include <AL/al.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <vector>

#include "engine/objects/Frame.h"

namespace engine {

/// The volumes at which the sound device plays now, the loudest first.
inline std::vector<float> HeardNow() {
    std::vector<float> gains;
    for (ALuint name = 1; name < 100; ++name) {
        ALint state = AL_STOPPED;
        float gain = 0;
        if (!alIsSource(name)) continue;
        alGetSourcei(name, AL_SOURCE_STATE, &state);
        alGetSourcef(name, AL_GAIN, &gain);
        if (state == AL_PLAYING && gain > 0) gains.push_back(gain);
    }
    std::sort(gains.rbegin(), gains.rend());
    return gains;
}

/// The same, after the mixer's thread had time to come to what is expected.
inline std::vector<float> HeardSoon(const std::vector<float>& expected) {
    for (int i = 0; i < 500 && HeardNow() != expected; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    return HeardNow();
}
inline std::vector<float> HeardAfterFrame(const std::vector<float>& expected) {
    Frame::Run(1 / 60.0);
    return HeardSoon(expected);
}

}
