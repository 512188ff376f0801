#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class SpriteRenderer;
}

namespace Tessary::Shared::UI {

class HintHand;

/// What every tutorial plays on: a hand that points, and an overlay that darkens what the lesson is not
/// about.
class LessonStage : public Component {
public:
    static constexpr float SHOW_TIME = 0.5f;
    static constexpr float HIDE_TIME = 0.25f;

    /// Does nothing while it is shown.
    void ShowOverlay(float time = SHOW_TIME);
    void HideOverlay(float time = HIDE_TIME);
    /// 0 while there is no overlay, 1 at its full strength.
    float OverlayStrength() const { return overlayAlphaValue; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    /// Called with each new strength of the overlay.
    virtual void SetOverlayAlpha(float value) { overlayAlphaValue = value; }

    Ref<HintHand> hintHand;
    Ref<engine::SpriteRenderer> backgroundOverlay;

private:
    void FadeOverlay(float target, float time, Action onEnd);

    float overlayAlphaValue = 0;
    engine::TweenSlot fading;
};

}
