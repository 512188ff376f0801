#pragma once
#include "tessary/effects/VfxBase.h"

namespace engine {
class ParticleSystem;
struct Gradient;
}

namespace Tessary {

/// Lasts until its last particle has gone, and hits at once.
class ParticlesVfx : public VfxBase {
public:
    void SetParticlesGradient(const engine::Gradient& gradient);
    /// Without calling back.
    void StopSfx();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void PlayEffect(const TileColors& colorTypes, Action onVfxEnded, Action onVfx) override;
    void OnUpdate() override;

private:
    Ref<engine::ParticleSystem> particles;
    Action callback;
};

}
