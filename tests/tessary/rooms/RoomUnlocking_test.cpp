#include "tessary/collection/GameStart.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/dollhouse/WaitingEggs.h"
#include "tessary/rooms/RoomUnlockController.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using enum Tessary::DollhouseRoomType;

namespace Tessary::Rooms {

using Collection::UnhatchedAnimalsData;

/// The colour room is open, the beach needs three animals more than a new player has, the gothic room four
/// more than that.
class RoomUnlocking : public Collection::GameStart {
protected:
    static constexpr std::array newAnimals{"Pompkins/Olli", "Pompkins/Mimi", "Pompkins/Kuno", "Pompkins/Tuba",
                                           "Pompkins/Pip",  "Tinklets/Lumi", "Tinklets/Nelly"};

    static RoomUnlockController& Rooms() { return *Rooms::RoomUnlockController::Instance; }
    static const RoomUnlockSettings& Room(DollhouseRoomType type) {
        return *Rooms().TryGetRoomUnlockSettings(type);
    }
    /// Their eggs have hatched.
    static void Hatch(int newAnimalCount) {
        for (int i = 0; i < newAnimalCount; ++i) Animals().UnlockAnimal(newAnimals[i]);
        for (const std::string& key : UnhatchedAnimalsData::GetUnhatchedAnimals())
            UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(key);
    }
};

TEST_F(RoomUnlocking, CountsAnimalsThatHaveHatchedAndAreTheirOwners) {
    Start();
    Animals().UnlockAnimal("Pompkins/Olli");
    Rooms().Reinitialize();
    EXPECT_EQ(Room(Beach).LeftAnimalCountToUnlock(), 9) << "all wait in their eggs";
    Hatch(3);
    UnhatchedAnimalsData::AddUnclaimedAnimal("Pompkins/Mimi");
    EXPECT_FALSE(Rooms().Reinitialize().hasNewRoomToUnlock);
    EXPECT_EQ(Room(Beach).LeftAnimalCountToUnlock(), 1) << "one is a prize that nobody took";
    EXPECT_TRUE(Room(Beach).ShowProgressBar());
    EXPECT_FALSE(Room(GothicRoom).IsUnlockInProgress());
    EXPECT_EQ(Rooms().TryGetNextRoomToUnlock(), Beach);
    EXPECT_EQ(Rooms().GetUnlockedRoomCount(), 1);
}

TEST_F(RoomUnlocking, IsNewsUntilThePlayerHasSeenIt) {
    Start();
    Hatch(0);
    Rooms().Reinitialize();
    Rooms().Save();
    EXPECT_EQ(Saved("LastUnlockedRoom"), "ColorRoom");

    Hatch(7);
    for (int i = 0; i < 2; ++i) {
        const auto news = Rooms().Reinitialize();
        EXPECT_TRUE(news.hasNewRoomToUnlock && news.hasNewUnlockedAnimals);
    }
    EXPECT_EQ(Saved("LastUnlockedRoom"), "GothicRoom") << "of two new ones the last";
    EXPECT_TRUE(Room(Beach).IsUnlocked() && !Room(Beach).WasUnlocked());
    EXPECT_THAT(Room(Beach).GetNewAnimals(), ElementsAre(newAnimals[0], newAnimals[1], newAnimals[2]));

    Rooms().Save();
    EXPECT_TRUE(Room(Beach).WasUnlocked());
    EXPECT_EQ(Room(Beach).GetPrevAnimalKey(1), newAnimals[1]);
    EXPECT_THAT(Room(Beach).GetNewAnimals(), ElementsAre());
    const auto news = Rooms().Reinitialize();
    EXPECT_FALSE(news.hasNewRoomToUnlock || news.hasNewUnlockedAnimals);
}

TEST_F(RoomUnlocking, IsOldAfterARestart) {
    Start();
    Hatch(3);
    Restart();
    EXPECT_TRUE(Room(Beach).WasUnlocked());
    EXPECT_FALSE(Rooms().Reinitialize().hasNewRoomToUnlock);
}

TEST_F(RoomUnlocking, ThemesFiveWonLevelsAfterTheNewestRoomAndThenAny) {
    Start();
    Hatch(3);
    Rooms().SetLastUnlockedRoom(Beach, 0);
    Rooms().Reinitialize();
    for (int won = 0; won < 7; ++won) {
        EXPECT_EQ(Rooms().GetRoomType().isRandom, won >= 5);
        if (won < 5) EXPECT_EQ(Rooms().GetRoomType().roomType, Beach);
        Rooms().IncrementLastUnlockedRoomUseCount();
    }
    std::set<DollhouseRoomType> themes;
    for (int i = 0; i < 50; ++i) themes.insert(Rooms().GetRoomType().roomType);
    EXPECT_THAT(themes, ElementsAre(ColorRoom, Beach));
}

/// A developer had opened it, or an older house had it.
TEST_F(RoomUnlocking, ForgetsALastRoomThatIsNotOpen) {
    Start();
    for (const char* room : {"GothicRoom", "Kitchen"}) {
        Save("LastUnlockedRoom", room);
        Restart();
        EXPECT_EQ(Saved("LastUnlockedRoom"), "ColorRoom") << room;
        EXPECT_TRUE(Rooms().GetRoomType().isRandom);
    }
    Save("LastUnlockedRoom", "Attic");
    engine::Log::KeepLines();
    EXPECT_EQ(Rooms().GetLastUnlockedRoom(), ColorRoom);
    EXPECT_THAT(engine::Log::TakeLines(),
                Contains(HasSubstr("Unable to parse Attic to Tessary.Dollhouse.Rooms.DollhouseRoomType!")));
}

TEST_F(RoomUnlocking, ObeysDevelopersAtOnce) {
    Start();
    int changes = 0;
    RoomUnlockController::OnRoomUnlockSettingsChanged.Add(&root, [&] { ++changes; });
    Debugging::TessaryDebugTab::OnAllRoomsUnlocked(true);
    EXPECT_EQ(Rooms().GetUnlockedRoomCount(), 3);
    EXPECT_EQ(Rooms().TryGetNextRoomToUnlock(), std::nullopt);
    Debugging::TessaryDebugTab::OnAllRoomsUnlocked(false);
    EXPECT_TRUE(Rooms().IsRoomLocked(Beach));
    EXPECT_EQ(changes, 2);
}

TEST_F(RoomUnlocking, FollowsTheEggsThatHatchWhenTheHouseOpens) {
    Start();
    Hatch(0);
    for (int i = 0; i < 3; ++i) Animals().UnlockAnimal(newAnimals[i]);
    root.Add<Dollhouse::WaitingEggs>();
    RunFrames(1);
    EXPECT_FALSE(UnhatchedAnimalsData::HasAnimalsToHatch());
    EXPECT_THAT(Saved("CollageUnlocksReady"), HasSubstr("Pompkins/Olli"));
    EXPECT_FALSE(Rooms().IsRoomLocked(Beach));
    EXPECT_FALSE(Rooms().Reinitialize().hasNewRoomToUnlock) << "the player has seen it";
}

}
