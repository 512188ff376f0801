#pragma once
#include "engine/maths/Curve.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class SpriteRenderer;
}
namespace Tessary::Shared::UI {
class ButtonBase;
}

namespace Tessary::Dollhouse {

/// The colour for the easel. Each tap changes it a little.
class DollhousePaintBucket : public Component {
public:
    engine::Color GetColor() const { return currentColor; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void OnPaintBucketClicked();
    void SetColor(const engine::Color& color);

    Ref<Shared::UI::ButtonBase> button;
    /// All that takes the colour.
    std::vector<Ref<engine::SpriteRenderer>> spriteRenderers;
    engine::Gradient paintGradient;
    Asset<engine::AudioClip> bucketClickSfx;
    float sfxVolume = 1;

    engine::Color currentColor;
    /// Where it is on the gradient.
    float currentGradientEvaluation = 0;
    engine::TweenSlot changing;
};

}
