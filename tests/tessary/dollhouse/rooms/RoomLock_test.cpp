#include "engine/input/Touch.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/eggs/DollhouseEgg.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"
#include "tessary/dollhouse/rooms/lock/RoomEnterButton.h"
#include "tessary/dollhouse/rooms/lock/RoomLockKap.h"
#include "tessary/shared/popups/PopupsController.h"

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

/// One tap opens the popup once, whichever of the two that lie over each other takes it.
TEST_F(RoomLock, ThePadlockTakesTheTapFromNearAndTheRoomFromAfar) {
    auto& gothic = static_cast<DollhouseRoom&>(*house->TryGetRoom(DollhouseRoomType::GothicRoom));
    SceneObject& padlock = gothic.Object().FindInChildren<RoomEnterButton>()->Object();
    auto& popups = *engine::Scenes::Find<Shared::UI::PopupsController>();
    int taps = 0;
    gothic.OnLockedRoomClicked.Add(&root, [&] { ++taps; });
    for (const float zoom : {0.8f, 1.0f}) {
        engine::Scenes::Find<DollhouseCameraController>()->SetOrthoSizeFraction(zoom);
        engine::Touches::Press(0, vec2(ToScreen(padlock.Position())));
        RunFor(0.2);
        EXPECT_EQ(padlock.LocalScale().x < 1, zoom < 1);
        engine::Touches::Release(0);
        RunUntil([&] { return popups.IsPopupShown(); }, 1);
        popups.HideActivePopup();
        RunFor(1);
    }
    EXPECT_EQ(taps, 2);
}

}
