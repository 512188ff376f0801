#include "tessary/dollhouse/items/crystal_ball/CrystalBallSpell.h"

#include "tessary/dollhouse/items/crystal_ball/CrystalBallSpellAnimatorController.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<CrystalBallSpell> registered{"CrystalBallSpell"};
}

void CrystalBallSpell::Fields(engine::FieldVisitor& field) {
    TemporaryAnimalEffect::Fields(field);
    field("animController", animController);
}

void CrystalBallSpell::SetRandomCurse(Action onSpellApplied) {
    animController->PlayCurseAnimation(std::move(onSpellApplied));
}

void CrystalBallSpell::SetRandomBlessing(Action onSpellApplied) {
    animController->PlayBlessingAnimation(std::move(onSpellApplied));
}

void CrystalBallSpell::StopEffectAnimation(Action onEffectStopped) {
    animController->StopSpellAnimation(std::move(onEffectStopped));
}

}
