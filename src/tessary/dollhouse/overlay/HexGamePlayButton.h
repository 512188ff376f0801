#pragma once
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace engine {
class AudioClip;
class Label;
class ParticleSystem;
}
namespace Tessary::Shared {
class ShinySpriteUI;
}

namespace Tessary::Dollhouse {

/// Starts the next level, whose number it shows. As long as it can be pressed it draws the eye: it beats
/// twice, then it shines, again and again.
class HexGamePlayButton : public Shared::UI::AnimatableButton {
public:
    /// Others shine along.
    static inline Event<> OnShine;

    void SetLevelNumber(int level);
    /// Something for the next level has arrived.
    void PlayCollectParticles();

    void SetInteractable(bool interactable) override;
    void EnableInteraction(bool enable) override;
    void Hide(float time, float delay, Action callback = {}) override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnCancelScaleTween() override;

private:
    /// Again and again.
    Routine DrawTheEye();
    void UpdateIdleAnimation();
    void StopIdleAnimation();

    Ref<engine::Label> levelNumberText;
    /// Of the number from 100 on, and of a shorter one.
    vec2 defaultTextPos{0};
    vec2 decimalTextPos{0};
    float delayBeforeAnimation = 0;
    Ref<Shared::ShinySpriteUI> shinySprite;
    float shineDuration = 0;
    Ref<engine::ParticleSystem> shineSparkleParticles;
    Ref<engine::ParticleSystem> collectParticles;
    std::vector<Asset<engine::AudioClip>> collectSfxList;

    RoutineHandle idle;
};

}
