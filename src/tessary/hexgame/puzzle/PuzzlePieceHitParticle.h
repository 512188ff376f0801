#pragma once
#include "tessary/hexgame/effects/HitParticle.h"

namespace Tessary::HexGame {

/// A piece of the puzzle that rises from the board, turns into light, and then flies off.
class PuzzlePieceHitParticle : public HitParticle {
public:
    void SetPuzzleSprite(const engine::SpriteRenderer& original, Asset<engine::Sprite> glowSprite,
                         const engine::Color& color, float spriteScale);
    /// A flight that was asked for begins at its end.
    void PlayAppearAnimation(int targetSortingOrder);

    /// How far it is a shape of its colour (1) instead of a picture (0).
    void SetColorAlpha(float alpha);
    void SetGlowAlpha(float alpha);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Glow();

    Ref<engine::SpriteRenderer> colorMaskSpriteRenderer;
    Ref<engine::SpriteRenderer> glowSpriteRenderer;
    /// Seconds to rise.
    float scaleTime = 0.5f;
    float scaleMultiplier = 1.5f;
    /// Seconds from then to the flight.
    float glowTime = 0.5f;
    Ref<engine::ParticleSystem> glowSparkleParticles;
    engine::Color puzzlePieceColor;
};

}
