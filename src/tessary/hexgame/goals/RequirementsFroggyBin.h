#pragma once
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"

namespace engine {
class AudioClip;
}
namespace Tessary::Shared {
class AudioObject;
}

namespace Tessary::HexGame {

/// A bin that is a frog: it opens its mouth, and eats what it catches.
class RequirementsFroggyBin : public RequirementsCharacterBase {
public:
    void Init() override;
    void ReactToGameOver(bool won) override;
    /// Until it has swallowed.
    bool IsCollectingHitParticles() const override;
    engine::SkeletonRenderer& SkeletonAnimation() const override { return *skeletonAnimation; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDestroy() override { StopSound(); }

    void OnFirstParticleSpawned() override { SetState(FroggyBinState::MouthOpen); }
    void OnLastParticleDestroyed() override { SetState(FroggyBinState::MouthClosing); }

private:
    enum class FroggyBinState { None, Idle, MouthOpen, MouthClosing, ReactToFood, Happy };

    void SetState(FroggyBinState newState);
    void PlaySound(const Asset<engine::AudioClip>& clip);
    void StopSound();

    Ref<engine::SkeletonRenderer> skeletonAnimation;
    std::string idleAnim;
    std::string mouthOpenAnim;
    std::string mouthCloseAnim;
    std::string mouthChewAnim;
    std::string happyReactToFoodAnim;
    std::string happyAnim;
    Asset<engine::AudioClip> chewSfx;
    Asset<engine::AudioClip> happySfx;

    FroggyBinState currentState = FroggyBinState::None;
    Ref<Shared::AudioObject> audioObject;
    bool isGameWon = false;
};

}
