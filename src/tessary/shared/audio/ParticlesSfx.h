#pragma once
#include "engine/maths/Curve.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class ParticleSystem;
}

namespace Tessary::Shared {

/// Plays a sound whenever a particle is born, or dies.
class ParticlesSfx : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    void PlayNext();
    void PlayWhereItHappened(float loudness);

    Ref<engine::ParticleSystem> ps;
    Asset<engine::AudioClip> sfx;
    /// Sounds in one cycle.
    int maxSfxCount = 1;
    float volume = 1;
    /// A factor over the cycles; nothing leaves the volume as it is.
    engine::Curve volumeCurve;
    bool isSpatial = false;
    bool playOnlyOnce = false;
    int maxRepeatCount = 1;
    bool playOnBirth = false;

    int numberOfParticles = 0;
    vec3 lastPos{0};
    int repeatCount = 0;
    int soundIndex = 0;
    std::vector<Ref<SceneObject>> availableObjects;
};

}
