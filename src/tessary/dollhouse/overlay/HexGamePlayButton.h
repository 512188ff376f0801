#pragma once
#include "tessary/dollhouse/overlay/PlayButtonBase.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Dollhouse {

/// The house's way to the next level. Stars that were collected for it fly into it.
class HexGamePlayButton : public PlayButtonBase {
public:
    HexGamePlayButton() : PlayButtonBase(OnShine) {}

    /// Others shine along.
    static inline Event<> OnShine;

    void SetLevelNumber(int level) override;
    /// Something for the next level has arrived.
    void PlayCollectParticles();
    void Hide(float time, float delay, Action callback = {}) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// Of the number from 100 on, and of a shorter one.
    vec2 defaultTextPos{0};
    vec2 decimalTextPos{0};
    Ref<engine::ParticleSystem> collectParticles;
    std::vector<Asset<engine::AudioClip>> collectSfxList;
};

/// The same button wherever nothing flies into it.
class HexGamePlayButton3D : public PlayButtonBase {
public:
    HexGamePlayButton3D() : PlayButtonBase(OnShine) {}

    static inline Event<> OnShine;
};

}
