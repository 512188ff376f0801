#pragma once
#include <vector>

#include "engine/sound/Mixer.h"

namespace engine {

/// Everything that speaks to the sound device. It starts with the first sound and ends with the program.
class SoundThread {
public:
    /// From now on exactly these are heard.
    static void Play(std::vector<HeardSound> sounds);
};

}
