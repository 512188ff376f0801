#include "engine/sound/AudioListener.h"

#include <algorithm>
#include <glm/ext/quaternion_common.hpp>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

const Registered<AudioListener> registered{"AudioListener"};

float volume = 1;
bool isPaused = false;

std::vector<AudioListener*>& Listeners() {
    static auto* listeners = new std::vector<AudioListener*>;  // components may go after static objects
    return *listeners;
}

}

float AudioListener::Volume() {
    return volume;
}
void AudioListener::SetVolume(float newVolume) {
    volume = std::clamp(newVolume, 0.0f, 1.0f);
}
bool AudioListener::IsPaused() {
    return isPaused;
}
void AudioListener::SetPaused(bool paused) {
    isPaused = paused;
}

AudioListener* AudioListener::Current() {
    return Listeners().empty() ? nullptr : Listeners().back();
}

vec3 AudioListener::DirectionTo(vec3 point) const {
    return glm::conjugate(Object().Rotation()) * (point - Object().Position());
}

void AudioListener::OnEnable() {
    Listeners().push_back(this);
}

void AudioListener::OnDisable() {
    std::erase(Listeners(), this);
}

}
