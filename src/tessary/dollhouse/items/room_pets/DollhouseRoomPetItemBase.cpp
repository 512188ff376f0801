#include "tessary/dollhouse/items/room_pets/DollhouseRoomPetItemBase.h"

#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/items/room_pets/RoomPetAnimationsController.h"

using engine::Random;

namespace Tessary::Dollhouse {

void DollhouseRoomPetItemBase::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("roomPetAnimController", roomPetAnimController);
    field("interactionTimeMinMax", interactionTimeMinMax);
    field("minRepeatCount", minRepeatCount);
    field("maxRepeatCount", maxRepeatCount);
}

void DollhouseRoomPetItemBase::Init(bool isLocked) {
    DollhouseItemBase::Init(isLocked);
    roomPetAnimController->PlayIdleAnimation();
    roomPetAnimController->SetLocked(isLocked);
}

void DollhouseRoomPetItemBase::OnClicked(bool) {
    clickableItem->CancelItemClick();
    if (IsInteracting()) {
        isMoving = false;
    } else {
        roomPetAnimController->PlayHappyAnimation(
            {roomPetAnimController, [pet = roomPetAnimController] { pet->PlayIdleAnimation(); }});
    }
}

Routine DollhouseRoomPetItemBase::MoveTogether(Ref<DollhouseAnimal> animal) {
    isMoving = false;
    float timeLeft = Random::Float(interactionTimeMinMax);
    while (timeLeft > 0) {
        timeLeft -= engine::Time::Delta();
        if (!isMoving) StartMove(*animal);
        co_await engine::NextFrame;
    }
}

void DollhouseRoomPetItemBase::StartMove(DollhouseAnimal& animal) {
    isMoving = true;
    repeatsLeft = Random::Int(minRepeatCount, maxRepeatCount);
    const auto copied = roomPetAnimController->PlayRandomInteractionAnimation();
    animal.AnimController().PlayAnimation(copied, true, {this, [this] {
                                                             if (--repeatsLeft == 0) isMoving = false;
                                                         }});
}

void DollhouseRoomPetItemBase::Rest(DollhouseAnimal&) {
    roomPetAnimController->StopMusic();
    roomPetAnimController->PlayIdleAnimation();
}

}
