#include "tessary/dollhouse/items/props/GlowingItemWithStates.h"

#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<GlowingItemWithStates> registered{"GlowingItemWithStates"};
}

void GlowingItemWithStates::Fields(engine::FieldVisitor& field) {
    BackgroundItemWithStatesBase::Fields(field);
    field("glowSpriteList", glowSpriteList);
    field("targetAlpha", targetAlpha);
    field("fadeInClickTime", fadeInClickTime);
    field("fadeOutClickTime", fadeOutClickTime);
    field("fadeInEase", fadeInEase);
    field("fadeOutEase", fadeOutEase);
}

void GlowingItemWithStates::OnWake() {
    BackgroundItemWithStatesBase::OnWake();
    for (const auto& sprite : glowSpriteList) initColorList.push_back(sprite->GetColor());
    SetGlow(0);
}

void GlowingItemWithStates::Init(bool isLocked) {
    BackgroundItemWithStatesBase::Init(isLocked);
    if (!isLocked) return;
    fading.Cancel();
    SetGlow(0);
}

void GlowingItemWithStates::Fade(float alpha, float time, engine::Ease ease) {
    fading = engine::Tween::Value<float>(this, glowAlpha, alpha, time,
                                         {this, &GlowingItemWithStates::SetGlow}, {.easing = ease});
}

void GlowingItemWithStates::SetGlow(float alpha) {
    glowAlpha = alpha;
    for (std::size_t i = 0; i < glowSpriteList.size(); ++i)
        glowSpriteList[i]->SetColor(initColorList[i].WithAlpha(initColorList[i].a * alpha));
}

}
