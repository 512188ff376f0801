#pragma once
#include "tessary/dollhouse/items/props/BackgroundItemWithStatesBase.h"

namespace engine {
class SpriteRenderer;
}

namespace Tessary::Dollhouse {

/// A prop that lights up.
class GlowingItemWithStates : public BackgroundItemWithStatesBase {
public:
    void Init(bool isLocked) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void SetDefaultState() override {}
    void SetClickedState() override { Fade(targetAlpha, fadeInClickTime, fadeInEase); }
    void SetNotClickedState() override { Fade(0, fadeOutClickTime, fadeOutEase); }

private:
    void Fade(float alpha, float time, engine::Ease ease);
    /// A share of the colours that were authored.
    void SetGlow(float alpha);

    std::vector<Ref<engine::SpriteRenderer>> glowSpriteList;
    float targetAlpha = 1;
    float fadeInClickTime = 0.2f;
    float fadeOutClickTime = 0.2f;
    engine::Ease fadeInEase = engine::Ease::Linear;
    engine::Ease fadeOutEase = engine::Ease::Linear;

    float glowAlpha = 0;
    std::vector<engine::Color> initColorList;
    engine::TweenSlot fading;
};

}
