#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Image;
class Label;
class ParticleSystem;
class Sprite;
}

namespace Tessary::Dollhouse {

/// How many stars the player has on the way to the next reward.
class RewardStarBar : public Component {
public:
    /// Grows from its present size; one that is shown already stays as it is.
    void Show(float time, float delay);
    void Hide(float time, float delay, Action callback = {});
    bool IsShown() const { return Object().IsActive(); }
    /// Nothing will fill it any more: it hides, and can't be shown.
    void Retire(float time);

    /// A share of the whole; the callback comes when the bar shows it.
    void SetBarFillAmount(float fraction);
    void AnimateToFillAmount(float fraction, Action onComplete);
    void SetBarTextAmount(int amount, int requiredTotal);
    void SetRewardSprite(Asset<engine::Sprite> sprite, float scaleMultiplier);

    /// A copy of its picture, beside it.
    SceneObject& TakeOutReward() const;

    /// Where stars fly to.
    vec3 GetStarTargetPos() const { return starTarget->Position(); }
    void PlayCollectParticles();

    void Fields(engine::FieldVisitor& field) override;

private:
    static constexpr float BAR_MAX_WIDTH = 258;
    static constexpr float BAR_FILL_TIME = 1;

    Ref<SceneObject> starTarget;
    Ref<engine::Image> barFill;
    Ref<engine::Label> barText;
    Ref<engine::Image> rewardImage;
    Ref<engine::ParticleSystem> collectParticles;
    std::vector<Asset<engine::AudioClip>> collectSfxList;

    bool isRetired = false;
    engine::TweenSlot scaling;
    engine::TweenSlot filling;
};

}
