#include "tessary/dollhouse/items/watering_robot/DollhousePlant.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/drawing/SortingGroup.h"
#include "tessary/dollhouse/items/watering_robot/FloweringPlantAnimatorController.h"

using Tessary::Shared::Direction;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhousePlant> registered{"DollhousePlant"};
}

void DollhousePlant::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("animController", animController);
    field("wateringLocalPosList", wateringLocalPosList);
    field("sortingGroup", sortingGroup);
}

void DollhousePlant::FindFaults(std::vector<std::string>& faults) {
    if (wateringLocalPosList.empty()) faults.push_back("nobody can water it");
}

void DollhousePlant::Init(bool isLocked) {
    animController->PlayNoFlowerAnimation();
    animController->SetLocked(isLocked);
}

bool DollhousePlant::CanWater() const {
    return !animController->IsFlowering();
}

void DollhousePlant::Water(float floweringTime) {
    animController->PlayFlowerStartAnimation(floweringTime);
}

void DollhousePlant::SetOnWaterPlantCallback(Action callback) {
    animController->OnFloweringEnded = std::move(callback);
}

DollhousePlant::WateringPlace DollhousePlant::GetClosestWateringPos(vec3 robotPos) const {
    const auto distance = [&](vec3 place) { return glm::distance(Object().ToWorld(place), robotPos); };
    const vec3 closest = *std::ranges::min_element(wateringLocalPosList, {}, distance);
    return {Object().ToWorld(closest), closest.x < 0 ? Direction::Right : Direction::Left};
}

int DollhousePlant::SortingOrder() const {
    return sortingGroup->order;
}

}
