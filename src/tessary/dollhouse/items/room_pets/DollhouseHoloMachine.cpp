#include "tessary/dollhouse/items/room_pets/DollhouseHoloMachine.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/animation/PawArrives.h"
#include "tessary/dollhouse/items/room_pets/HoloMachineAnimatorController.h"
#include "tessary/dollhouse/items/room_pets/RoomPetAnimationsController.h"

using Tessary::Shared::AnimalAnim;

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseHoloMachine> registered{"DollhouseHoloMachine"};
}

void DollhouseHoloMachine::Fields(engine::FieldVisitor& field) {
    DollhouseRoomPetItemBase::Fields(field);
    field("holoMachineAnimController", holoMachineAnimController);
    field("timeUntilSync", timeUntilSync);
    field("timeUntilExercise", timeUntilExercise);
    field("exerciseTimeMinMax", exerciseTimeMinMax);
}

Routine DollhouseHoloMachine::Interact(Ref<DollhouseAnimal> animal) {
    const auto touch = animal->AnimController().PlayAnimation(AnimalAnim::TouchLower, false);
    animal->AnimController().AddToPlaySequence(AnimalAnim::Idle_01, true, 0);
    co_await PawArrives(touch);

    holoMachineAnimController->PlayTurnOnAnimation();
    roomPetAnimController->PlayReadyAnimation();
    roomPetAnimController->PlayMusic();
    co_await Seconds(timeUntilSync);

    roomPetAnimController->SyncAnimalToRoomPet(*animal);
    co_await Seconds(timeUntilExercise);
    co_await MoveTogether(animal, engine::Random::Float(exerciseTimeMinMax));
}

}
