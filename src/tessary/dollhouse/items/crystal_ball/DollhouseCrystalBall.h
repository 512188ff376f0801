#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/shared/animation/characters/AnimalAnimationsData.h"
#include "tessary/shared/animation/Direction.h"

namespace Tessary::Dollhouse {

class CrystalBallAnimatorController;
class CrystalBallSpell;

/// Who kicks it is told its fortune, and wears it on its head for a while.
class DollhouseCrystalBall : public DollhouseItemBase {
public:
    void StartInteraction(DollhouseAnimal& animal, Action onCompleted) override;
    /// Not who is under a spell.
    bool CanReserve(const AnimalModel* animal) const override;

    void Fields(engine::FieldVisitor& field) override;
    void FindFaults(std::vector<std::string>& faults) override;

protected:
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    Routine Kick(Ref<DollhouseAnimal> animal);
    Routine PutSpell(Ref<DollhouseAnimal> animal, bool isCurse);

    Ref<CrystalBallAnimatorController> animController;
    /// Seconds.
    float activeAnimDuration = 2;
    /// On which side of its guest it stands: left or right.
    Shared::Direction animalDirection = Shared::Direction::Right;
    std::vector<Shared::AnimalAnim> waitAnimationsList;
    std::vector<Shared::AnimalAnim> reactToCurseAnimationsList;
    std::vector<Shared::AnimalAnim> reactToBlessingAnimationsList;
    Ref<CrystalBallSpell> spellPrefab;
    /// Seconds.
    vec2 spellDurationMinMax{15, 30};
};

}
