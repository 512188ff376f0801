#include "tessary/dollhouse/items/room_pets/DollhouseRoomPetItemBase.h"

#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/items/room_pets/RoomPetAnimationsController.h"

namespace Tessary::Dollhouse {

void DollhouseRoomPetItemBase::Fields(engine::FieldVisitor& field) {
    DollhouseItemBase::Fields(field);
    field("roomPetAnimController", roomPetAnimController);
    field("repeatCountMinMax", repeatCountMinMax);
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

Routine DollhouseRoomPetItemBase::MoveTogether(Ref<DollhouseAnimal> animal, float time) {
    isMoving = false;
    while (time > 0) {
        time -= engine::Time::Delta();
        if (!isMoving) StartMove(*animal);
        co_await engine::NextFrame;
    }
}

void DollhouseRoomPetItemBase::StartMove(DollhouseAnimal& animal) {
    isMoving = true;
    repeatsLeft = repeatCountMinMax.Pick();
    const auto copied = roomPetAnimController->PlayRandomInteractionAnimation();
    animal.AnimController().PlayAnimation(copied, true, {this, [this] {
                                                             if (--repeatsLeft == 0) isMoving = false;
                                                         }});
}

void DollhouseRoomPetItemBase::Rest(DollhouseAnimal& animal) {
    roomPetAnimController->StopMusic();
    DollhouseItemBase::Rest(animal);
}

}
