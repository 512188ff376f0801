#include "tessary/dollhouse/items/crystal_ball/CrystalBallSpellAnimatorController.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/routines/Answer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"

using engine::Random;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<CrystalBallSpellAnimatorController> registered{"CrystalBallSpellAnimatorController"};
}

void CrystalBallSpellAnimation::Fields(engine::FieldVisitor& field) {
    field("startAnim", startAnim);
    field("idleAnim", idleAnim);
    field("endAnim", endAnim);
    field("particles", particles);
}

void CrystalBallSpellAnimatorController::Fields(engine::FieldVisitor& field) {
    ItemAnimatorController::Fields(field);
    field("curseAnimations", curseAnimations);
    field("blessingAnimations", blessingAnimations);
    field("startSfx", startSfx);
    field("endSfx", endSfx);
}

void CrystalBallSpellAnimatorController::FindFaults(std::vector<std::string>& faults) {
    if (curseAnimations.empty() || blessingAnimations.empty())
        faults.push_back("half of all fortunes are missing");
}

void CrystalBallSpellAnimatorController::PlayCurseAnimation(Action onSpellApplied) {
    PlaySpell(Random::Pick(curseAnimations), std::move(onSpellApplied));
}

void CrystalBallSpellAnimatorController::PlayBlessingAnimation(Action onSpellApplied) {
    PlaySpell(Random::Pick(blessingAnimations), std::move(onSpellApplied));
}

void CrystalBallSpellAnimatorController::PlaySpell(const CrystalBallSpellAnimation& spell,
                                                   Action onSpellApplied) {
    spellAnimation = spell;
    PlaySfx(startSfx);
    if (spell.particles) spell.particles->Play();
    const auto apply = [this, onSpellApplied] {
        PlayAnimation(spellAnimation.idleAnim);
        onSpellApplied();
    };
    if (spell.startAnim.empty()) return apply();
    PlayAnimation(spell.startAnim, {this, apply});
}

void CrystalBallSpellAnimatorController::StopSpellAnimation(Action callback) {
    PlaySfx(endSfx);
    Run(EndSpell(std::exchange(spellAnimation, {}), std::move(callback)));
}

Routine CrystalBallSpellAnimatorController::EndSpell(CrystalBallSpellAnimation spell, Action callback) {
    if (spell.particles) spell.particles->StopEmitting();
    if (!spell.endAnim.empty()) {
        engine::Answer<> ended;
        PlayAnimation(spell.endAnim, ended);
        co_await ended;
    }
    if (spell.particles) co_await engine::Until([spell] { return !spell.particles->IsPlaying(); });
    callback();
}

}
