#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class ParticleSystem;
class SortingGroup;
class Sprite;
class SpriteRenderer;
}
namespace Tessary::Shared {
class ShinySpriteWorld;
}

namespace Tessary::HexGame {

/// The finished picture of a puzzle: it is wiped into view, and a gleam runs over it.
class PuzzleReveal : public Component {
public:
    /// Without a picture it shows its own.
    void Init(const Asset<engine::Sprite>& puzzleSprite);

    /// With `shineOnly` the whole picture is there at once.
    void PlayRevealAnimation(Action callback, bool shineOnly);
    void PlayRevealAnimation() { PlayRevealAnimation({}, false); }
    void PlayShineAnimation() { PlayRevealAnimation({}, true); }
    /// 0 shows nothing, 1 all of it.
    void SetRevealFraction(float fraction);

    void Fields(engine::FieldVisitor& field) override;

private:
    void Shine(Action callback);
    /// With the gleam, instead of up to the edge.
    void ShowWhole(bool isWhole);

    Ref<engine::SortingGroup> sortingGroup;
    Ref<engine::SpriteRenderer> cutoffSpriteRenderer;
    /// They run along the edge of what is revealed.
    Ref<engine::ParticleSystem> revealParticles;
    /// Where that edge lies at the start and at the end.
    vec2 revealParticlesYPosMinMax{0};
    float revealTime = 1;
    engine::Ease revealEase = engine::Ease::Linear;
    Ref<Shared::ShinySpriteWorld> shinySprite;
    float shineDuration = 1;
    Ref<engine::ParticleSystem> shineParticles;
    float delayAfterShine = 0;
    engine::TweenSlot revealTweenId;
};

}
