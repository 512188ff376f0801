#include "tessary/shared/audio/ParticlesSfx.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<ParticlesSfx> registered{"ParticlesSfx"};
}

void ParticlesSfx::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("ps", ps);
    field("sfx", sfx);
    field("maxSfxCount", maxSfxCount);
    field("volume", volume);
    field("volumeCurve", volumeCurve);
    field("isSpatial", isSpatial);
    field("playOnlyOnce", playOnlyOnce);
    field("maxRepeatCount", maxRepeatCount);
    field("playOnBirth", playOnBirth);
}

void ParticlesSfx::OnDisable() {
    for (const auto& carrier : availableObjects)
        if (carrier) carrier->Destroy();
    availableObjects.clear();
    repeatCount = soundIndex = numberOfParticles = 0;
}

void ParticlesSfx::OnUpdate() {
    if (playOnlyOnce && repeatCount >= maxRepeatCount) return;
    const int count = ps->LiveCount();
    if (playOnBirth ? count > numberOfParticles : count < numberOfParticles) PlayNext();
    numberOfParticles = count;
    if (const auto first = ps->FirstParticlePosition()) lastPos = *first;
}

void ParticlesSfx::PlayNext() {
    if (soundIndex >= maxSfxCount) soundIndex = 0;
    const int cycles = std::max(maxRepeatCount, 1);
    const float share = static_cast<float>(std::clamp(repeatCount, 0, cycles)) / static_cast<float>(cycles);
    const float loudness = volume * (volumeCurve.keys.empty() ? 1 : volumeCurve.At(share));
    if (isSpatial) {
        PlayWhereItHappened(loudness);
    } else {
        AudioController::PlayOnce(sfx, loudness);
    }
    if (++soundIndex == maxSfxCount) ++repeatCount;
}

void ParticlesSfx::PlayWhereItHappened(float loudness) {
    const auto index = static_cast<std::size_t>(soundIndex);
    if (index == availableObjects.size())
        availableObjects.emplace_back(SceneObject::Create("ParticlesSfx_" + ps->Object().name));
    SceneObject& carrier = *availableObjects[index];
    if (auto* playing = carrier.FindInChildren<AudioObject>()) playing->StopAndReturnToPool(0);
    carrier.SetPosition(lastPos);
    AudioController::PlaySoundOnObject(sfx, &carrier, {.volume = loudness});
}

}
