#include "tessary/dollhouse/items/crystal_ball/DollhouseCrystalBall.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/dollhouse/items/crystal_ball/CrystalBallAnimatorController.h"
#include "tessary/dollhouse/items/crystal_ball/CrystalBallSpell.h"

using engine::Random;
using Tessary::Shared::AnimalAnim;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseCrystalBall> registered{"DollhouseCrystalBall"};
}

void DollhouseCrystalBall::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("animController", animController);
    field("activeAnimDuration", activeAnimDuration);
    field("animalDirection", animalDirection);
    field("waitAnimationsList", waitAnimationsList);
    field("reactToCurseAnimationsList", reactToCurseAnimationsList);
    field("reactToBlessingAnimationsList", reactToBlessingAnimationsList);
    field("spellPrefab", spellPrefab);
    field("spellDurationMinMax", spellDurationMinMax);
}

void DollhouseCrystalBall::FindFaults(std::vector<std::string>& faults) {
    DollhouseItemBase::FindFaults(faults);
    if (animalDirection == Shared::Direction::Neutral) faults.push_back("nobody can kick it from there");
    for (const auto* list :
         {&waitAnimationsList, &reactToCurseAnimationsList, &reactToBlessingAnimationsList})
        if (list->empty()) faults.push_back("its guest doesn't know what to do");
}

bool DollhouseCrystalBall::CanReserve(const AnimalModel* animal) const {
    return DollhouseItemBase::CanReserve(animal) && !DollhouseAnimal::Wears<CrystalBallSpell>(animal);
}

void DollhouseCrystalBall::StartInteraction(DollhouseAnimal& animal, Action onCompleted) {
    // There is room for one thing on a head.
    animal.TryDestroyEffect();
    DollhouseItemBase::StartInteraction(animal, std::move(onCompleted));
}

Routine DollhouseCrystalBall::Interact(Ref<DollhouseAnimal> animal) {
    co_await Kick(animal);
    animController->PlayActiveAnimation();
    co_await Seconds(activeAnimDuration);

    const bool isCurse = Random::Share() > 0.5f;
    co_await Seconds(isCurse ? animController->PlayStarCurseAnimation()
                             : animController->PlayStarBlessingAnimation());
    animController->PlayIdleAnimation();

    co_await PutSpell(animal, isCurse);
    const auto& reactions = isCurse ? reactToCurseAnimationsList : reactToBlessingAnimationsList;
    co_await animal->AnimController().PlayAnimation(Random::Pick(reactions), false);
}

Routine DollhouseCrystalBall::Kick(Ref<DollhouseAnimal> animal) {
    auto& animations = animal->AnimController();
    const bool isRight = animalDirection == Shared::Direction::Right;
    animations.PlayAnimation(isRight ? AnimalAnim::Right : AnimalAnim::Left, true);
    const auto kick = animations.PlayAnimation(isRight ? AnimalAnim::KickRight : AnimalAnim::KickLeft, false);
    animations.AddToPlaySequence(Random::Pick(waitAnimationsList), true, 0);
    co_await PawArrives(kick);
}

Routine DollhouseCrystalBall::PutSpell(Ref<DollhouseAnimal> animal, bool isCurse) {
    CrystalBallSpell& spell = animal->PutOnHead(*spellPrefab, Random::Float(spellDurationMinMax));
    engine::Answer<> applied;
    if (isCurse) {
        spell.SetRandomCurse(applied);
    } else {
        spell.SetRandomBlessing(applied);
    }
    co_await applied;
}

void DollhouseCrystalBall::Rest(DollhouseAnimal& animal) {
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    DollhouseItemBase::Rest(animal);
}

}
