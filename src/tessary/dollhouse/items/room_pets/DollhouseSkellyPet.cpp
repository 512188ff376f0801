#include "tessary/dollhouse/items/room_pets/DollhouseSkellyPet.h"

#include "engine/time/Random.h"
#include "tessary/dollhouse/animals/DollhouseAnimal.h"
#include "tessary/dollhouse/items/room_pets/RoomPetAnimationsController.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<DollhouseSkellyPet> registered{"DollhouseSkellyPet"};
}

void DollhouseSkellyPet::Fields(engine::FieldVisitor& field) {
    DollhouseRoomPetItemBase::Fields(field);
    field("timeUntilDance", timeUntilDance);
    field("danceTimeMinMax", danceTimeMinMax);
}

Routine DollhouseSkellyPet::Interact(Ref<DollhouseAnimal> animal) {
    roomPetAnimController->PlayMusic();
    roomPetAnimController->PlayReadyAnimation();
    roomPetAnimController->SyncAnimalToRoomPet(*animal);
    co_await Seconds(timeUntilDance);
    co_await MoveTogether(animal, engine::Random::Float(danceTimeMinMax));
}

}
