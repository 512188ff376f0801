#include "tessary/effects/ParticlesVfx.h"

#include "engine/drawing/ParticleSystem.h"

namespace Tessary {

namespace {
const engine::Registered<ParticlesVfx> registered{"ParticlesVfx"};
}

void ParticlesVfx::Fields(engine::FieldVisitor& field) {
    VfxBase::Fields(field);
    field("particles", particles);
}

void ParticlesVfx::OnWake() {
    particles->StopAndClear();
    VfxBase::OnWake();
}

void ParticlesVfx::SetParticlesGradient(const engine::Gradient& gradient) {
    particles->settings.colors = gradient;
}

void ParticlesVfx::StopSfx() {
    isPlaying = false;
    callback = {};
    particles->StopAndClear();
    Object().SetActive(false);
}

void ParticlesVfx::PlayEffect(const TileColors&, Action onVfxEnded, Action onVfx) {
    callback = std::move(onVfxEnded);
    particles->Play();
    onVfx();
}

void ParticlesVfx::OnUpdate() {
    if (isPlaying && !particles->IsPlaying()) std::exchange(callback, {})();
}

}
