#pragma once
#include "engine/objects/authored/ContentCheck.h"
#include "tessary/dollhouse/items/animation/ItemAnimatorController.h"

namespace engine {
class ParticleSystem;
}

namespace Tessary::Dollhouse {

/// What a spell looks like. All but its idle clip may be missing.
struct CrystalBallSpellAnimation {
    std::string startAnim;
    std::string idleAnim;
    std::string endAnim;
    Ref<engine::ParticleSystem> particles;

    void Fields(engine::FieldVisitor& field);
};

class CrystalBallSpellAnimatorController : public ItemAnimatorController, public engine::ContentCheck {
public:
    // One of several. They call back when it has appeared.
    void PlayCurseAnimation(Action onSpellApplied);
    void PlayBlessingAnimation(Action onSpellApplied);
    /// Calls back when nothing of it is left.
    void StopSpellAnimation(Action callback);

    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

private:
    void PlaySpell(const CrystalBallSpellAnimation& spell, Action onSpellApplied);
    Routine EndSpell(CrystalBallSpellAnimation spell, Action callback);

    std::vector<CrystalBallSpellAnimation> curseAnimations;
    std::vector<CrystalBallSpellAnimation> blessingAnimations;
    Sfx startSfx;
    Sfx endSfx;

    CrystalBallSpellAnimation spellAnimation;
};

}
