#include "tessary/dollhouse/items/easel/EaselPaintSpot.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/time/Random.h"

using engine::Ease;
using engine::Random;
using engine::Tween;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<EaselPaintSpot> registered{"EaselPaintSpot"};

constexpr float FADE_IN_DURATION_SECONDS = 0.8f;
constexpr float FADE_OUT_DURATION_SECONDS = 3;

}

void EaselPaintSpot::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("spriteRenderer", spriteRenderer);
    field("splashParticles", splashParticles);
    field("heightLevel", heightLevel);
    field("xPositionOffsetClampValue", xPositionOffsetClampValue);
    field("yPositionOffsetClampValue", yPositionOffsetClampValue);
}

void EaselPaintSpot::OnWake() {
    defaultLocalPosition = Object().LocalPosition();
    spriteRenderer->SetColor(spriteRenderer->GetColor().WithAlpha(0));
}

void EaselPaintSpot::Paint(const Asset<engine::Sprite>& sprite, const engine::Color& color) {
    isVisible = true;
    if (sprite) spriteRenderer->sprite = sprite;
    spriteRenderer->SetColor(color.WithAlpha(0));
    AdjustPositionWithRandomOffset();
    splashParticles->SetColor(color);
    splashParticles->Play();
    fading = Tween::Fade(*spriteRenderer, 1, FADE_IN_DURATION_SECONDS, {.easing = Ease::OutSine});
}

void EaselPaintSpot::Wipe() {
    isVisible = false;
    fading = Tween::Fade(*spriteRenderer, 0, FADE_OUT_DURATION_SECONDS, {.easing = Ease::InSine});
}

void EaselPaintSpot::AdjustPositionWithRandomOffset() {
    const vec3 offset(Random::Float(-xPositionOffsetClampValue, xPositionOffsetClampValue),
                      Random::Float(-yPositionOffsetClampValue, yPositionOffsetClampValue), 0);
    Object().SetLocalPosition(defaultLocalPosition + offset);
}

}
