#pragma once
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"

namespace Tessary::Dollhouse {

/// The house with an animal that uses what the test wants it to.
class ItemStage : public HouseStage {
protected:
    explicit ItemStage(std::size_t animalCount = 1) {
        Enter(animalCount);
        animal = Animals().front();
        animal->TrySetState(AnimalState::Idle);
    }

    template <class Item>
    Item& TheOnly() const {
        return *house->Object().FindInChildren<Item>(true);
    }
    /// The animal has just arrived there.
    void Use(DollhouseItemBase& item) const {
        auto* room = item.Object().FindInAncestors<DollhouseRoom>();
        animal->PickUp();
        animal->TargetRoom = room;
        animal->TargetFloor = house->FloorOf(*room);
        animal->Object().SetPosition(item.GetAnimalJumpPosition(animal.Get()));
        animal->TakeItem(item);
        animal->SetState(AnimalState::InteractWithItem);
    }
    bool IsUsing(const DollhouseItemBase& item) const {
        return animal->CurrentState() == AnimalState::InteractWithItem &&
               animal->Object().IsBelow(*item.Object().Parent());
    }
    /// As a child picks it up.
    void TakeAway() const { animal->SetState(AnimalState::Drag); }
    static void Tap(Quillory::IClickable& item) {
        item.OnClickStart({});
        item.OnClickEnd({});
    }

    Ref<DollhouseAnimal> animal;
};

}
