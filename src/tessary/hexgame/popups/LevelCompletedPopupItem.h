#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class Image;
class Label;
class ParticleSystem;
}
namespace Tessary::Collection {
class AnimalData;
class KapVisualsUI;
}

namespace Tessary::HexGame {

/// The pieces that were won for one animal. They are counted out one by one, and if they complete the animal,
/// its egg pops out of them.
class LevelCompletedPopupItem : public Component {
public:
    /// Seconds for each piece.
    static constexpr float KAP_APPEAR_TIME = 0.05f;
    static constexpr float EGG_APPEAR_TIME = 0.2f;
    static constexpr float EGG_APPEAR_DELAY = 0.1f;
    static constexpr float DELAY_AFTER_EGG_APPEAR = 0.5f;

    void Init(const Collection::AnimalData& animalData, int newCount);
    Routine Animate();
    /// How long `Animate` takes.
    float GetAnimationTime() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    void SetKapsCount(int visibleCount);
    void Show(SceneObject& target, engine::TweenSlot& tweenId, float time);
    void HideAtOnce(SceneObject& target, engine::TweenSlot& tweenId);
    /// It drops onto its place and wobbles.
    Routine LandEgg();

    /// With more pieces than these, the badge still tells the full number.
    std::vector<Ref<Collection::KapVisualsUI>> kaps;
    /// The badge.
    Ref<SceneObject> kapCount;
    Ref<engine::Label> kapsCountText;
    Asset<engine::AudioClip> kapAppearSfx;
    Ref<SceneObject> egg;
    Ref<engine::Image> eggImage;
    Ref<engine::ParticleSystem> eggAppearParticles;
    Asset<engine::AudioClip> eggAppearSfx;

    int count = 0;
    bool isUnlocked = false;
    engine::TweenSlot countScaleTweenId;
    engine::TweenSlot eggScaleTweenId;
};

}
