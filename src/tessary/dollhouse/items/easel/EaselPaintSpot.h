#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
class Sprite;
class SpriteRenderer;
}

namespace Tessary::Dollhouse {

enum class EaselPaintHeightLevel { Lower, Middle, Upper };

/// A place on the canvas for one mark.
class EaselPaintSpot : public Component {
public:
    EaselPaintHeightLevel HeightLevel() const { return heightLevel; }
    /// One that is being wiped is free already.
    bool IsAvailable() const { return !isVisible; }

    /// Not always at quite the same place.
    void Paint(const Asset<engine::Sprite>& sprite, const engine::Color& color);
    void Wipe();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void AdjustPositionWithRandomOffset();

    Ref<engine::SpriteRenderer> spriteRenderer;
    /// Fly around a new mark, in its colour.
    Ref<engine::ParticleSystem> splashParticles;
    EaselPaintHeightLevel heightLevel = EaselPaintHeightLevel::Lower;
    // How far a mark can lie from the middle.
    float xPositionOffsetClampValue = 0;
    float yPositionOffsetClampValue = 0;

    vec3 defaultLocalPosition{0};
    bool isVisible = false;
    engine::TweenSlot fading;
};

}
