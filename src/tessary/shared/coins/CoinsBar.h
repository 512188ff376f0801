#pragma once
#include "tessary/shared/coins/ICoinTarget.h"
#include "tessary/shared/ui/buttons/AnimatableButton.h"

namespace engine {
class AudioClip;
class Image;
class Label;
class ParticleSystem;
class Sprite;
}

namespace Tessary::Shared {

/// Shows how many coins the player has. Nothing opens from it, however it is tapped.
class CoinsBar : public Shared::UI::AnimatableButton, public ICoinTarget {
public:
    static constexpr int VISIBLE_COINS_LIMIT = 99999;

    /// Puts bar and number into their places. Each screen does so once.
    void SetState();
    void EnableInteraction(bool enable) override;

    /// The number counts up or down to it, or is there at once.
    void SetCount(int count, bool animate);
    void Add(int added, bool animate) { SetCount(count + added, animate); }
    int Count() const { return count; }
    void PlayCollectEffect();

    /// One that always shows stays as it is.
    void TryShow(float time, float delay);
    void TryHide(float time, float delay);

    vec3 GetCoinTargetPosition() const override { return Object().Position(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    struct CoinsBarState {
        Asset<engine::Sprite> coinsBarSprite;
        float textPosX = 0;
        float textWidth = 100;

        void Fields(engine::FieldVisitor& field);
    };

    void ShowCount(float value);

    Ref<engine::Label> coinsCountText;
    Ref<engine::Image> coinsBarImage;
    CoinsBarState noPlusState;
    bool alwaysShow = false;
    Ref<engine::ParticleSystem> collectParticles;
    Asset<engine::AudioClip> collectParticlesSfx;

    bool isCountSet = false;
    int count = 0;
    /// What the label says while it counts.
    int visibleCount = 0;
    engine::TweenSlot countTweenId;
};

}
