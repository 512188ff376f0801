#include "tessary/dollhouse/animals/states/VisitStates.h"

#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/VisitedItem.h"
#include "tessary/dollhouse/animals/Water.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/rules/RoomModel.h"

namespace Tessary::Dollhouse {

using engine::Random;
using engine::Time;

// --- an item -----------------------------------------------------------------------------------------

void InteractWithItemState::Enter() {
    if (!animal.CanInteract()) return animal.SetState(animal.SetNextState(true));
    item = animal.TargetItem();
    item->ParentAnimal(animal);
    Animations().ResetTrack(Shared::AnimationTrack::Direction);
    item->SetAsInteracting(animal);
    item->StartInteraction(animal, {&animal, [this] { OnDone(); }});
}

void InteractWithItemState::Execute() {
    if (!item || !item->GetTransform().IsActiveInHierarchy()) animal.SetState(animal.SetNextState(true));
}

void InteractWithItemState::OnDone() {
    if (item->HasHiddenGuest()) {
        animal.TryDestroyEffect();
        animal.SetState(AnimalState::InsideDoor);
    } else {
        animal.SetState(animal.SetNextState(item->JumpOut(), item->TryGetAnimalJumpOutPosition()));
    }
}

void InteractWithItemState::Exit() {
    if (item) item->CancelInteraction(animal);
    item = nullptr;
    animal.GiveUpItem();
    animal.ResetParent();
    animal.SetSortingOrder(0);
    animal.EnableSortingGroup(true);
}

// --- between two doors -------------------------------------------------------------------------------

void InsideDoorState::Enter() {
    constexpr float TIME_INSIDE_DOOR_MIN = 5;
    constexpr float TIME_INSIDE_DOOR_MAX = 20;
    animal.ScaleMultiplier = 0;
    animal.TargetRoom = nullptr;
    timer = Random::Float(TIME_INSIDE_DOOR_MIN, TIME_INSIDE_DOOR_MAX);
}

void InsideDoorState::Execute() {
    timer -= Time::Delta();
    if (timer > 0) return;
    const RoomPlace place = animal.House().TryGetTargetFloor(animal.Body());
    if (!place) return animal.SetState(animal.SetNextState(true));

    DoorPlace exit = animal.House().TryGetOtherFloorDoor(*place.floor);
    if (!exit) exit = animal.House().TryGetFloorDoor(*place.floor);
    if (!exit) {
        timer = 1;
        return;
    }
    animal.TargetRoom = exit.room;
    animal.TargetFloor = exit.floor;
    animal.TakeItem(*exit.door);
    animal.SetState(AnimalState::InteractWithItem);
}

void InsideDoorState::Exit() {
    animal.ScaleMultiplier = 1;
}

// --- in the water ------------------------------------------------------------------------------------

void InsidePoolState::Enter() {
    isWaterHandedOver = false;
    bathing = animal.Run(Bathe());
}

void InsidePoolState::Exit() {
    animal.Stop(bathing);
    if (!isWaterHandedOver) animal.House().Water().RemoveWaterMask(animal);
}

Routine InsidePoolState::Bathe() {
    constexpr float SPEED_IN_WATER = 0.8f;
    Water& pool = animal.House().Water();
    Animations().PlayAnimation(pool.GetRandomIdleAnimation(), true);
    pool.PlayWaterSplash(animal);
    co_await Seconds(pool.DelayBeforeAddingWaterMask());
    pool.AddWaterMask(animal);
    co_await Seconds(Random::Float(0.1f, 0.3f));

    if (VisitedItem* const seat = pool.TryGetAvailablePoolSeat(animal)) {
        animal.TakeItem(*seat);
        const vec3 place = seat->GetAnimalJumpPosition(&animal);
        animal.PlayWalkAnimation(place);
        while (animal.CanInteract()) {
            if (animal.MoveTowards(place, SPEED_IN_WATER * animal.WalkSpeed() * Time::Delta())) {
                isWaterHandedOver = true;
                animal.SetState(AnimalState::InteractWithItem);
                co_return;
            }
            co_await engine::NextFrame;
        }
    }
    isWaterHandedOver = true;
    const vec3 exit = pool.GetJumpOutPosition(animal);
    pool.ExitPool(animal);
    animal.SetState(animal.SetNextState(true, exit));
}

}
