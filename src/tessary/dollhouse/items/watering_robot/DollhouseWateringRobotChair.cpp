#include "tessary/dollhouse/items/watering_robot/DollhouseWateringRobotChair.h"

#include <algorithm>

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/watering_robot/DollhouseWateringRobot.h"
#include "tessary/dollhouse/items/watering_robot/HeadPlantEffect.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseWateringRobotChair> registered{"DollhouseWateringRobotChair"};
}

void AnimalSpeciesPosition::Fields(engine::FieldVisitor& field) {
    field("species", species);
    field("position", position);
}

void DollhouseWateringRobotChair::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("wateringRobot", wateringRobot);
    field("robotIdleSortingOrder", robotIdleSortingOrder);
    field("robotActiveSortingOrder", robotActiveSortingOrder);
    field("robotAnimalWaterLocalPosList", robotAnimalWaterLocalPosList);
    field("animalWaterDirection", animalWaterDirection);
    field("animalReactToWaterDelay", animalReactToWaterDelay);
    field("effectDurationTimeMinMax", effectDurationTimeMinMax);
    field("effectPrefab", effectPrefab);
}

void DollhouseWateringRobotChair::OnWake() {
    DollhouseItemBase::OnWake();
    const float robotScale = wateringRobot->Object().LocalScale().x * Object().LocalScale().x;
    wateringRobot->SetReferences({Object(), robotIdleSortingOrder, robotActiveSortingOrder, robotScale});
}

void DollhouseWateringRobotChair::Init(bool isLocked) {
    DollhouseItemBase::Init(isLocked);
    wateringRobot->Init(isLocked);
}

// --- who may sit here --------------------------------------------------------------------------------

bool DollhouseWateringRobotChair::CanReserve(const AnimalModel* animal) const {
    return DollhouseItemBase::CanReserve(animal) && wateringRobot->CanReserveForAnimal() &&
           !DollhouseAnimal::Wears<HeadPlantEffect>(animal);
}

void DollhouseWateringRobotChair::Reserve(AnimalModel& animal) {
    DollhouseItemBase::Reserve(animal);
    wateringRobot->ReserveForAnimal(WaterPositionFor(dynamic_cast<DollhouseAnimal&>(animal)));
}

void DollhouseWateringRobotChair::Release(AnimalModel& animal) {
    // Nobody will come whom the robot could water.
    if (reservedAnimal == &animal) wateringRobot->CancelInteractionWithAnimal();
    DollhouseItemBase::Release(animal);
}

vec3 DollhouseWateringRobotChair::WaterPositionFor(const DollhouseAnimal& animal) const {
    const auto own = std::ranges::find(robotAnimalWaterLocalPosList, animal.Data().Species,
                                       &AnimalSpeciesPosition::species);
    return Object().ToWorld(own == robotAnimalWaterLocalPosList.end() ? vec3(0) : own->position);
}

// --- a visit -----------------------------------------------------------------------------------------

Routine DollhouseWateringRobotChair::Interact(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::IdleSitting, true);
    co_await engine::Until([this] { return wateringRobot->IsReadyToWaterAnimal(); });

    engine::Answer<> watered;
    wateringRobot->WaterAnimal(animalReactToWaterDelay, animalWaterDirection,
                               {this,
                                [this, animal] {
                                    const float time = engine::Random::Float(effectDurationTimeMinMax);
                                    animal->PutOnHead(*effectPrefab, time).PlayEffect();
                                }},
                               watered);
    co_await watered;
}

void DollhouseWateringRobotChair::Rest(DollhouseAnimal&) {
    wateringRobot->CancelInteractionWithAnimal();
}

}
