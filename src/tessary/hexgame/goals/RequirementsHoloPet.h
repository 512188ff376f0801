#pragma once
#include "tessary/hexgame/goals/RequirementsCharacterBase.h"

namespace Tessary::HexGame {

/// A pet made of light. It reaches out for what comes, and hugs it.
class RequirementsHoloPet : public RequirementsCharacterBase {
public:
    void Init() override;
    void ReactToGameOver(bool won) override;
    engine::SkeletonRenderer& SkeletonAnimation() const override { return *skeletonAnimation; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnFirstParticleSpawned() override { SetState(HoloPetState::WaitForHit); }
    void OnLastParticleDestroyed() override { SetState(HoloPetState::ReactToHit); }

private:
    enum class HoloPetState { None, Idle, WaitForHit, ReactToHit, Happy };

    void SetState(HoloPetState newState);

    Ref<engine::SkeletonRenderer> skeletonAnimation;
    std::string idleAnim;
    std::string waitForHitAnim;
    std::string reactToHitAnim;
    std::string happyAnim;

    HoloPetState currentState = HoloPetState::None;
    bool isGameWon = false;
};

}
