#pragma once
#include "engine/objects/Component.h"

namespace engine {

/// The ear of the game, mostly on the main camera. Without one, sounds are heard as if they had no place.
class AudioListener : public Component {
public:
    /// Of everything that sounds, 0 to 1.
    static float Volume();
    static void SetVolume(float volume);
    /// Holds all sounds of the game where they are. Videos go on aloud.
    static bool IsPaused();
    static void SetPaused(bool paused);

    /// The one that was switched on last, nothing if there is none.
    static AudioListener* Current();
    /// As seen from here: x to the right, y up, z ahead, in the world's lengths.
    vec3 DirectionTo(vec3 point) const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}
