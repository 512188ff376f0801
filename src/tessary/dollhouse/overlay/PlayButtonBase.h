#pragma once
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace engine {
class Label;
class ParticleSystem;
}
namespace Tessary::Shared {
class ShinySpriteUI;
}

namespace Tessary::Dollhouse {

/// A button that starts the next level, whose number it shows. As long as it can be pressed it draws the eye:
/// it beats twice, then it shines, again and again.
class PlayButtonBase : public Shared::UI::AnimatableButton {
public:
    virtual void SetLevelNumber(int level);

    void SetInteractable(bool interactable) override;
    void EnableInteraction(bool enable) override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    /// With the event that it raises whenever it shines.
    explicit PlayButtonBase(Event<>& onShine) : onShine(onShine) {}

    void OnEnable() override;
    void OnCancelScaleTween() override;
    void StopIdleAnimation();

    Ref<engine::Label> levelNumberText;

private:
    /// Again and again.
    Routine DrawTheEye();
    void UpdateIdleAnimation();

    Event<>& onShine;
    float delayBeforeAnimation = 0;
    Ref<Shared::ShinySpriteUI> shinySprite;
    float shineDuration = 0;
    Ref<engine::ParticleSystem> shineSparkleParticles;

    RoutineHandle idle;
};

}
