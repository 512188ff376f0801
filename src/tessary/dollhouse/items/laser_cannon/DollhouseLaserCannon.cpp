#include "tessary/dollhouse/items/laser_cannon/DollhouseLaserCannon.h"

#include <algorithm>

#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/laser_cannon/DollhouseLaserCannonTarget.h"
#include "tessary/dollhouse/items/laser_cannon/LaserCannonAnimationsController.h"

using engine::Random;
using Tessary::Shared::AnimalAnimBundle;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseLaserCannon> registered{"DollhouseLaserCannon"};

/// Seconds in which the child may tap a target before the cannon picks one.
constexpr float MIN_PLAYER_INTERACTION_WAIT_TIME = 3;

}

void DollhouseLaserCannon::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("animController", animController);
    field("interactionTimeMinMax", interactionTimeMinMax);
    field("targetSpawnDelayMinMax", targetSpawnDelayMinMax);
    field("targetPrefab", targetPrefab);
    field("targetSpawnLocalPosList", targetSpawnLocalPosList);
}

void DollhouseLaserCannon::OnWake() {
    DollhouseItemBase::OnWake();
    spawnedTargets.resize(targetSpawnLocalPosList.size());
}

void DollhouseLaserCannon::FindFaults(std::vector<std::string>& faults) {
    DollhouseItemBase::FindFaults(faults);
    if (targetSpawnLocalPosList.empty()) faults.push_back("there is no place for a target");
}

// --- a visit -----------------------------------------------------------------------------------------

Routine DollhouseLaserCannon::Interact(Ref<DollhouseAnimal> guest) {
    animal = guest;
    animal->AnimController().PlayAnimation(Shared::AnimalAnim::Left, false);
    animal->AnimController().PlayAnimation(AnimalAnimBundle::Idle, true);

    hasPlayerInteracted = false;
    float playTime = Random::Float(interactionTimeMinMax);
    float spawnDelay = Random::Float(targetSpawnDelayMinMax);
    float patience = MIN_PLAYER_INTERACTION_WAIT_TIME;
    std::size_t spawnedCount = 0;
    while (playTime > 0) {
        const bool canMoreCome = spawnedCount < spawnedTargets.size();
        if (!canMoreCome && !HasTargets()) break;
        if (canMoreCome && spawnDelay < 0) {
            if (TrySpawnTarget()) ++spawnedCount;
            spawnDelay = Random::Float(targetSpawnDelayMinMax);
        }
        if (patience <= 0) {
            patience = MIN_PLAYER_INTERACTION_WAIT_TIME;
            if (!std::exchange(hasPlayerInteracted, false)) ShootRandomTarget();
        }
        co_await engine::NextFrame;
        const float frameTime = engine::Time::Delta();
        playTime -= frameTime;
        spawnDelay -= frameTime;
        patience -= frameTime;
    }
}

void DollhouseLaserCannon::Rest(DollhouseAnimal&) {
    animal = nullptr;
    animController->ReturnToIdle();
    // Those that are being shot go their own way.
    for (const auto& target : spawnedTargets)
        if (target && !target->IsTargeted) target->DestroyTarget();
}

// --- targets -----------------------------------------------------------------------------------------

bool DollhouseLaserCannon::HasTargets() const {
    return std::ranges::any_of(spawnedTargets, [](const auto& target) { return static_cast<bool>(target); });
}

bool DollhouseLaserCannon::TrySpawnTarget() {
    std::vector<std::size_t> freePlaces;
    for (std::size_t place = 0; place < spawnedTargets.size(); ++place)
        if (!spawnedTargets[place]) freePlaces.push_back(place);
    if (freePlaces.empty()) return false;

    const std::size_t place = Random::Pick(freePlaces);
    DollhouseLaserCannonTarget& target = engine::Instantiate(
        *targetPrefab, Object().Parent(), {Object().ToWorld(targetSpawnLocalPosList[place])});
    target.OnClick.Add(this, [this, target = &target] {
        hasPlayerInteracted = true;
        Shoot(*target);
    });
    target.Appear();
    spawnedTargets[place] = target;
    return true;
}

void DollhouseLaserCannon::ShootRandomTarget() {
    std::vector<DollhouseLaserCannonTarget*> candidates;
    for (const auto& target : spawnedTargets)
        if (target && target->CanClick()) candidates.push_back(target.Get());
    if (!candidates.empty()) Shoot(*Random::Pick(candidates));
}

void DollhouseLaserCannon::Shoot(DollhouseLaserCannonTarget& target) {
    target.IsTargeted = true;
    animController->Shoot(target.Object(), {&target, [this, &target] { OnHit(target); }});
}

void DollhouseLaserCannon::OnHit(DollhouseLaserCannonTarget& target) {
    target.DestroyTarget();
    if (!animal) return;
    animal->AnimController().PlayAnimation(AnimalAnimBundle::Happy, false);
    animal->AnimController().AddToPlaySequence(AnimalAnimBundle::Idle, true, 0);
}

}
