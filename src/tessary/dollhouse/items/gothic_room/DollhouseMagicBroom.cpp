#include "tessary/dollhouse/items/gothic_room/DollhouseMagicBroom.h"

#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/gothic_room/MagicBroomAnimatorController.h"

using Tessary::Shared::AnimalAnim;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseMagicBroom> registered{"DollhouseMagicBroom"};

/// Seconds before its guest sits down on it.
constexpr float LEVITATE_TIME = 0.2f;

}

void DollhouseMagicBroom::Fields(engine::FieldVisitor& field) {
    DollhouseTappableItemBase::Fields(field);
    field("broomAnimController", broomAnimController);
    field("broomAnimalTargetPos", broomAnimalTargetPos);
    field("broomTransform", broomTransform);
    field("broomTargetHeight", broomTargetHeight);
    field("broomFlyUpTime", broomFlyUpTime);
    field("broomFlyTime", broomFlyTime);
    field("broomFlyDownTime", broomFlyDownTime);
}

void DollhouseMagicBroom::OnWake() {
    DollhouseTappableItemBase::OnWake();
    initBroomTransformLocalPos = broomTransform->LocalPosition();
    initAnimalJumpPosParent = animalParent->Parent();
    initAnimalParentLocalPos = animalParent->LocalPosition();
}

Routine DollhouseMagicBroom::Interact(Ref<DollhouseAnimal> animal) {
    animal->AnimController().PlayAnimation(AnimalAnim::IdleFixed_01, true);
    broomAnimController->PlayLevitateAnimation(LEVITATE_TIME);
    co_await Seconds(LEVITATE_TIME);

    animal->AnimController().PlayAnimation(AnimalAnim::Left, true);
    animal->AnimController().PlayAnimation(Shared::AnimalAnimBundle::IdleSitting, true);
    TakeSeatAlong();
    co_await engine::NextFrame;

    Fly(broomTargetHeight, broomFlyUpTime);
    co_await Seconds(broomFlyUpTime + broomFlyTime);
    Fly(initBroomTransformLocalPos.y, broomFlyDownTime);
    co_await Seconds(broomFlyDownTime);
}

void DollhouseMagicBroom::TakeSeatAlong() {
    animalParent->SetParent(broomAnimalTargetPos->Parent(), engine::Keep::LocalValues);
    animalParent->SetPosition(broomAnimalTargetPos->Position());
    animalParent->SetRotation(broomAnimalTargetPos->Rotation());
}

void DollhouseMagicBroom::Fly(float height, float time) {
    const vec3 end(initBroomTransformLocalPos.x, height, initBroomTransformLocalPos.z);
    broomHeight = engine::Tween::MoveLocal(*broomTransform, end, time, {.easing = engine::Ease::InOutSine});
}

void DollhouseMagicBroom::Rest(DollhouseAnimal& animal) {
    animal.AnimController().ResetTrack(Shared::AnimationTrack::Direction);
    broomHeight.Cancel();
    broomTransform->SetLocalPosition(initBroomTransformLocalPos);
    DollhouseTappableItemBase::Rest(animal);
    animalParent->SetParent(initAnimalJumpPosParent.Get(), engine::Keep::LocalValues);
    animalParent->SetLocalPosition(initAnimalParentLocalPos);
    animalParent->SetLocalRotation({1, 0, 0, 0});
}

}
