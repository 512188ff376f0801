#include "tessary/dollhouse/items/watering_robot/DollhouseWateringRobot.h"

#include <array>
#include <glm/geometric.hpp>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/items/watering_robot/DollhousePlant.h"
#include "tessary/dollhouse/items/watering_robot/WateringRobotAnimationsController.h"

using engine::Random;
using Tessary::Shared::Direction;

namespace Tessary::Dollhouse {

using enum DollhouseWateringRobot::RobotState;

namespace {

const engine::Registered<DollhouseWateringRobot> registered{"DollhouseWateringRobot"};

constexpr float NEAR = 0.1f;
/// Seconds in which it sinks from where its flight has ended.
constexpr float SIT_DOWN_TIME = 0.3f;

struct StateLook {
    WateringRobotAnim anim;
    bool loops = false;
};
/// In the order of the states.
constexpr std::array<StateLook, 8> looks{{{WateringRobotAnim::IdleSleep, true},
                                          {WateringRobotAnim::AwakeStart},
                                          {WateringRobotAnim::AwakeEnd},
                                          {WateringRobotAnim::Idle, true},
                                          {WateringRobotAnim::Fly, true},
                                          {WateringRobotAnim::WaterStart},
                                          {WateringRobotAnim::Water},
                                          {WateringRobotAnim::WaterEnd}}};

}

void DollhouseWateringRobot::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroup", sortingGroup);
    field("clickableItem", clickableItem);
    field("animController", animController);
    field("flySpeed", flySpeed);
    field("plants", plants);
    field("plantWaterDelay", plantWaterDelay);
    field("plantBloomTimeMinMax", plantBloomTimeMinMax);
    field("waterParticlesLeft", waterParticlesLeft);
    field("waterParticlesRight", waterParticlesRight);
}

void DollhouseWateringRobot::OnWake() {
    initPos = Object().Position();
    initLocalPos = Object().LocalPosition();
    initLocalScale = Object().LocalScale();
    Listen(clickableItem->OnClicked, &DollhouseWateringRobot::OnClicked);
}

void DollhouseWateringRobot::Init(bool isLocked) {
    DropErrand();
    interactionType = RobotInteractionType::None;
    waterParticlesLeft->StopEmitting();
    waterParticlesRight->StopEmitting();
    animController->StopFlySfx();
    animController->ResetAnimations();
    SitDown();
    animController->SetLocked(isLocked);
    for (const auto& plant : plants) plant->Init(isLocked);
}

// --- what it is asked for ----------------------------------------------------------------------------

void DollhouseWateringRobot::OnClicked(bool isClicked) {
    if (isClicked && interactionType == RobotInteractionType::None) GoToWaterPlants();
    if (!isClicked && interactionType == RobotInteractionType::WateringPlants) ReturnToIdleSleep();
}

void DollhouseWateringRobot::GoToWaterPlants() {
    plantsWateringQueue.clear();
    auto inSomeOrder = plants;
    Random::Shuffle(inSomeOrder);
    for (const auto& plant : inSomeOrder) {
        if (plant->CanWater()) {
            plantsWateringQueue.push_back(plant);
        } else {
            plant->SetOnWaterPlantCallback({this, [this, plant] {
                                                if (interactionType == RobotInteractionType::WateringPlants)
                                                    plantsWateringQueue.push_back(plant);
                                            }});
        }
    }
    if (plantsWateringQueue.empty()) return clickableItem->CancelItemClick();
    Begin(RobotInteractionType::WateringPlants, WaterPlants());
}

bool DollhouseWateringRobot::CanReserveForAnimal() const {
    return currentState == IdleSleep && interactionType == RobotInteractionType::None;
}

void DollhouseWateringRobot::ReserveForAnimal(vec3 animalWaterPos) {
    clickableItem->IsClickEnabled = false;
    clickableItem->CancelItemClick();
    Begin(RobotInteractionType::WaitingForAnimal, WaitForAnimal(animalWaterPos));
}

bool DollhouseWateringRobot::IsReadyToWaterAnimal() const {
    return currentState == Idle && interactionType == RobotInteractionType::WaitingForAnimal;
}

void DollhouseWateringRobot::WaterAnimal(float animalReactDelay, Direction animalWaterDirection,
                                         Action onWaterAnimal, Action onWateringCompleted) {
    Begin(RobotInteractionType::WateringAnimal,
          WaterGuest(animalReactDelay, animalWaterDirection, std::move(onWaterAnimal),
                     std::move(onWateringCompleted)));
}

void DollhouseWateringRobot::CancelInteractionWithAnimal() {
    clickableItem->IsClickEnabled = true;
    ReturnToIdleSleep();
}

void DollhouseWateringRobot::ReturnToIdleSleep() {
    clickableItem->CancelItemClick();
    if (currentState != IdleSleep && currentState != GoToSleep) Begin(RobotInteractionType::None, GoHome());
}

void DollhouseWateringRobot::Begin(RobotInteractionType type, Routine newErrand) {
    DropErrand();
    interactionType = type;
    errand = Run(std::move(newErrand));
}

void DollhouseWateringRobot::DropErrand() {
    Stop(std::exchange(errand, {}));
    waterDelay.Cancel();
    sittingDown.Cancel();
}

// --- errands -----------------------------------------------------------------------------------------

Routine DollhouseWateringRobot::WaterPlants() {
    while (!plantsWateringQueue.empty()) {
        const Ref<DollhousePlant> plant = plantsWateringQueue.front();
        const DollhousePlant::WateringPlace place = plant->GetClosestWateringPos(Object().Position());
        if (currentState == IdleSleep) co_await SetState(WakeUp, Direction::Neutral);

        sortingGroup->order = plant->SortingOrder() + 1;
        co_await FlyTo(place.position);
        const float bloomTime = Random::Float(plantBloomTimeMinMax);
        co_await Water(place.direction, plantWaterDelay,
                       {plant, [plant, bloomTime] { plant->Water(bloomTime); }});
        plantsWateringQueue.pop_front();
    }
    interactionType = RobotInteractionType::None;
    clickableItem->CancelItemClick();
    co_await GoHome();
}

Routine DollhouseWateringRobot::WaitForAnimal(vec3 animalWaterPos) {
    if (currentState == WaterEnd) co_await playing;
    co_await TurnOffWater();
    co_await FlyTo(animalWaterPos);
    SetState(Idle, Direction::Neutral);
}

Routine DollhouseWateringRobot::WaterGuest(float delay, Direction facing, Action onWater,
                                           Action onCompleted) {
    co_await Water(facing, delay, onWater);
    onCompleted();
}

Routine DollhouseWateringRobot::GoHome() {
    co_await TurnOffWater();
    if (!IsAt(initPos)) co_await FlyTo(initPos);
    sittingDown = engine::Tween::Move(Object(), initPos, SIT_DOWN_TIME, {.easing = engine::Ease::InOutSine});
    co_await SetState(GoToSleep, Direction::Neutral);
    SitDown();
}

// --- steps -------------------------------------------------------------------------------------------

Routine DollhouseWateringRobot::FlyTo(vec3 target) {
    SetState(Fly, target.x > Object().Position().x ? Direction::Right : Direction::Left);
    do {
        co_await engine::NextFrame;
        const float way = flySpeed * engine::Time::Delta();
        Object().SetPosition(engine::MoveTowards(Object().Position(), target, way));
    } while (!IsAt(target));
}

Routine DollhouseWateringRobot::Water(Direction facing, float delay, Action onWater) {
    direction = facing;
    co_await SetState(WaterStart, direction);
    SetState(RobotState::Water, direction);
    (direction == Direction::Right ? waterParticlesRight : waterParticlesLeft)->Play();
    waterDelay = engine::Tween::Call(this, delay, std::move(onWater));
    co_await playing;
    co_await TurnOffWater();
}

Routine DollhouseWateringRobot::TurnOffWater() {
    if (currentState != WaterStart && currentState != RobotState::Water) co_return;
    waterDelay.Cancel();
    waterParticlesLeft->StopEmitting();
    waterParticlesRight->StopEmitting();
    co_await SetState(WaterEnd, direction);
}

engine::TrackEntryRef DollhouseWateringRobot::SetState(RobotState state, Direction facing) {
    currentState = state;
    if (state != IdleSleep) LeaveChair();
    if (state == GoToSleep) animController->StopFlySfx();
    if (state == Idle || state == Fly) animController->PlayFlySfx();
    const StateLook& look = looks[static_cast<std::size_t>(state)];
    playing = animController->PlayAnimation(look.anim, facing, look.loops);
    return playing;
}

void DollhouseWateringRobot::LeaveChair() {
    if (Object().Parent() != chair.idleParent.Get()) return;
    Object().SetParent(chair.idleParent->Parent());
    Object().SetLocalScale(vec3(chair.activeScaleMultiplier));
    sortingGroup->order = chair.activeSortingOrder;
}

void DollhouseWateringRobot::SitDown() {
    Object().SetParent(chair.idleParent.Get());
    Object().SetLocalPosition(initLocalPos);
    Object().SetLocalScale(initLocalScale);
    sortingGroup->order = chair.idleSortingOrder;
    SetState(IdleSleep, Direction::Neutral);
}

bool DollhouseWateringRobot::IsAt(vec3 place) const {
    return glm::distance(Object().Position(), place) < NEAR;
}

}
