#pragma once
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/shared/animation/Direction.h"
#include "tessary/shared/world/AnimalSpeciesType.h"

namespace Tessary::Dollhouse {

class DollhouseWateringRobot;
class HeadPlantEffect;

struct AnimalSpeciesPosition {
    AnimalSpeciesType species = AnimalSpeciesType::Pompkins;
    vec3 position{0};

    void Fields(engine::FieldVisitor& field);
};

/// The watering robot sleeps here. It makes room for an animal, waters it, and a flower grows on its head.
class DollhouseWateringRobotChair : public DollhouseItemBase {
public:
    void Init(bool isLocked) override;
    bool CanReserve(const AnimalModel* animal) const override;
    void Reserve(AnimalModel& animal) override;
    void Release(AnimalModel& animal) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    Routine Interact(Ref<DollhouseAnimal> animal) override;
    void Rest(DollhouseAnimal& animal) override;

private:
    vec3 WaterPositionFor(const DollhouseAnimal& animal) const;

    Ref<DollhouseWateringRobot> wateringRobot;
    int robotIdleSortingOrder = 0;
    int robotActiveSortingOrder = 0;
    /// From where it waters animals of each species.
    std::vector<AnimalSpeciesPosition> robotAnimalWaterLocalPosList;
    Shared::Direction animalWaterDirection = Shared::Direction::Left;
    // Seconds.
    float animalReactToWaterDelay = 0.9f;
    vec2 effectDurationTimeMinMax{20, 40};
    Ref<HeadPlantEffect> effectPrefab;
};

}
