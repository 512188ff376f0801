#include "tessary/dollhouse/eggs/DollhouseEgg.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"
#include "tessary/dollhouse/rooms/lock/RoomLockKap.h"

namespace Tessary::Dollhouse {

/// The house of a new player: one room is open, and the next animal opens the beach.
class RoomLock : public HouseStage {
protected:
    RoomLock() {
        Quillory::SavedData::SetInt(Debugging::TessaryDebugTab::ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY, 0);
        Debugging::TessaryDebugTab::OnAllRoomsUnlocked(false);
        Enter(6);
    }

    void WinAnimal() const {
        const std::string key = Collection::AnimalManager::Instance->GetAllAnimalsData()[6]->FullKey();
        Collection::UnhatchedAnimalsData::RemoveUnclaimedAnimalFromList(key);
        Collection::AnimalManager::Instance->UnlockAnimal(key);
        Collection::UnhatchedAnimalsData::AddUnhatchedAnimal(key);
        house->CheckForNewThings();
    }
    void Hatch() const {
        RunUntil([this] { return Egg() && Egg()->CanClick(); });
        for (int i = 0; i < 10 && Egg() && !Egg()->IsHatched(); ++i) {
            Egg()->OnClickStart({});
            Egg()->OnClickEnd({});
            RunFor(0.3);
        }
    }
    DollhouseEgg* Egg() const { return house->Object().FindInChildren<DollhouseEgg>(); }
    const DollhouseRoom& Beach() const {
        return static_cast<const DollhouseRoom&>(*house->TryGetRoom(DollhouseRoomType::Beach));
    }
};

TEST_F(RoomLock, OpensBeforeTheChildsEyesWhenTheLastAnimalHatches) {
    EXPECT_FALSE(Beach().IsUnlocked());
    EXPECT_EQ(Beach().Object().FindAllInChildren<RoomLockKap>().size(), 1u) << "it is its turn";

    WinAnimal();
    EXPECT_FALSE(house->IsTouchEnabled());
    Hatch();
    EXPECT_TRUE(RunUntil([this] { return house->IsTouchEnabled(); }));
    EXPECT_TRUE(Beach().IsUnlocked());
    EXPECT_FALSE(house->TryGetRoom(DollhouseRoomType::GothicRoom)->IsUnlocked());
}

}
