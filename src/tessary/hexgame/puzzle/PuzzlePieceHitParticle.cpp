#include "tessary/hexgame/puzzle/PuzzlePieceHitParticle.h"

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::HexGame {

using engine::Tween;

namespace {
const engine::Registered<PuzzlePieceHitParticle> registered{"PuzzlePieceHitParticle"};
}

void PuzzlePieceHitParticle::Fields(engine::FieldVisitor& field) {
    HitParticle::Fields(field);
    field("colorMaskSpriteRenderer", colorMaskSpriteRenderer);
    field("glowSpriteRenderer", glowSpriteRenderer);
    field("scaleTime", scaleTime);
    field("scaleMultiplier", scaleMultiplier);
    field("glowTime", glowTime);
    field("glowSparkleParticles", glowSparkleParticles);
}

void PuzzlePieceHitParticle::OnWake() {
    SetColorAlpha(0);
    SetGlowAlpha(0);
}

void PuzzlePieceHitParticle::SetPuzzleSprite(const engine::SpriteRenderer& original,
                                             Asset<engine::Sprite> glowSprite, const engine::Color& color,
                                             float spriteScale) {
    puzzlePieceColor = color;
    glowSpriteRenderer->sprite = std::move(glowSprite);
    colorMaskSpriteRenderer->SetColor(color.WithAlpha(0));
    SetSprite(original, spriteScale);
}

void PuzzlePieceHitParticle::PlayAppearAnimation(int targetSortingOrder) {
    EnableMovement(false);
    SceneObject& picture = spriteRenderer->Object();
    const vec3 angles = picture.LocalAngles();
    Tween::RotateTo(picture, {0, angles.y, angles.z}, scaleTime);
    Tween::Scale(picture, picture.LocalScale() * scaleMultiplier, scaleTime,
                 {.easing = engine::Ease::OutBack});

    const float start = static_cast<float>(GetSortingOrder());
    const auto step = [this, start, targetSortingOrder](float share) {
        SetColorAlpha(share);
        SetGlowAlpha(share);
        SetSortingOrder(static_cast<int>(
            engine::Mix(start, static_cast<float>(targetSortingOrder), std::clamp(share, 0.0f, 1.0f))));
    };
    Tween::Value<float>(this, 0, 1, scaleTime, {this, step},
                        {.onEnd = {this, &PuzzlePieceHitParticle::Glow}});
}

void PuzzlePieceHitParticle::Glow() {
    glowSparkleParticles->Play();
    engine::After(this, glowTime, [this] { EnableMovement(true); });
}

void PuzzlePieceHitParticle::SetColorAlpha(float alpha) {
    colorMaskSpriteRenderer->SetColor(puzzlePieceColor.WithAlpha(puzzlePieceColor.a * alpha));
    spriteRenderer->SetColor(engine::Color().WithAlpha(1 - alpha));
}

void PuzzlePieceHitParticle::SetGlowAlpha(float alpha) {
    glowSpriteRenderer->SetColor(engine::Color().WithAlpha(alpha));
}

}
