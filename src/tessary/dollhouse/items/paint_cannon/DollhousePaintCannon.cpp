#include "tessary/dollhouse/items/paint_cannon/DollhousePaintCannon.h"

#include "engine/log/Log.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/paint_cannon/PaintBall.h"

using engine::Log;
using engine::Random;
using engine::Time;
using Tessary::Shared::AnimalAnim;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhousePaintCannon> registered{"DollhousePaintCannon"};
}

void DollhousePaintCannon::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("animController", animController);
    field("interactionTimeMinMax", interactionTimeMinMax);
    field("jumpDuration", jumpDuration);
    field("jumpDelay", jumpDelay);
    field("jumpHeight", jumpHeight);
    field("jumpLandingProgress", jumpLandingProgress);
    field("directions", directions);
    field("projectileOffset", projectileOffset);
    field("sortingOrderFloor", sortingOrderFloor);
    field("sortingOrderWall", sortingOrderWall);
    field("defaultShootTime", defaultShootTime);
    field("defaultShootHeight", defaultShootHeight);
    field("projectileCurve", projectileCurve);
    field("paintGradient", paintGradient);
    field("paintBallPrefab", paintBallPrefab);
}

void DollhousePaintCannon::FindFaults(std::vector<std::string>& faults) {
    DollhouseItemBase::FindFaults(faults);
    if (!PickByWeight(directions)) faults.push_back("no direction weighs anything");
    for (const DirectionData& direction : directions)
        if (!PickByWeight(direction.zones))
            faults.push_back("no zone weighs anything to the " +
                             std::string(engine::NameOf(direction.direction)));
}

// --- the guest ---------------------------------------------------------------------------------------

Routine DollhousePaintCannon::Interact(Ref<DollhouseAnimal> animal) {
    const double end = Time::Now() + Random::Float(interactionTimeMinMax);
    animal->AnimController().PlayAnimation(AnimalAnim::Emotion_Happy, true);
    do {
        co_await Hop(animal);
        co_await Seconds(jumpDelay);
    } while (!Time::HasCome(end));
    // The last shot is worth being seen.
    co_await engine::Until([this] { return !animController->IsShooting(); });
}

Routine DollhousePaintCannon::Hop(Ref<DollhouseAnimal> animal) {
    isPressed = false;
    animController->PlayPedalStartAnimation();
    co_await animal->JumpTo(GetAnimalJumpPosition(animal.Get()), jumpDuration, jumpHeight,
                            {this, [this](float share) {
                                 if (share >= jumpLandingProgress) Press();
                             }});
    Press();
    animal->AnimController().PlayAnimation(AnimalAnim::Idle_Crouch_01, true);
}

void DollhousePaintCannon::Press() {
    if (std::exchange(isPressed, true)) return;
    animController->PlayPedalEndAnimation();
    if (const auto* picked = PickByWeight(directions)) {
        animController->PlayShootAnimation(picked->direction, {this, &DollhousePaintCannon::OnShoot});
    } else {
        Log::Error("No paint cannon direction was selected.", Object().Path());
    }
}

void DollhousePaintCannon::Rest(DollhouseAnimal& animal) {
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Emotion);
    DollhouseItemBase::Rest(animal);
}

// --- the paint ---------------------------------------------------------------------------------------

void DollhousePaintCannon::OnShoot(CannonDirection direction) {
    const auto data = std::ranges::find(directions, direction, &DirectionData::direction);
    if (data == directions.end()) return;
    const ZoneBounds* const zone = PickByWeight(data->zones);
    if (!zone) return Log::Error("No zone was selected.", Object().Path());
    const auto target = zone->PickRandomPoint();
    if (!target) return;

    SceneObject& room = *Object().Parent();
    const vec3 start = Object().ToWorld(data->startPositionOffset);
    PaintBall& ball = engine::Instantiate(*paintBallPrefab, &room, {start});
    ball.SetColor(paintGradient.At(Random::Share()));
    ball.SetSortingOrder(SortingOrder());
    ball.Fly({.target = room.ToWorld(*target + projectileOffset),
              .zoneType = zone->zoneType,
              .sortingOrder = zone->zoneType == CannonZoneType::Wall ? sortingOrderWall : sortingOrderFloor,
              .time = defaultShootTime,
              .height = defaultShootHeight,
              .curve = projectileCurve});
}

}
