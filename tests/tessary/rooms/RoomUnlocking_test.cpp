#include "tessary/collection/GameStart.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/debugging/TessaryDebugTab.h"
#include "tessary/rooms/RoomUnlockController.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using enum Tessary::DollhouseRoomType;

namespace Tessary::Rooms {

using Collection::UnhatchedAnimalsData;

/// The colour room is open, and so is the beach after the first new animal. The gothic room and the kitchen
/// need three more each.
class RoomUnlocking : public Collection::GameStart {
protected:
    static constexpr std::array newAnimals{"Pompkins/Olli", "Pompkins/Mimi", "Pompkins/Kuno", "Pompkins/Tuba",
                                           "Pompkins/Pip",  "Tinklets/Lumi", "Tinklets/Nelly"};

    /// With a house whose beach is open.
    void Start() {
        GameStart::Start();
        Animals().UnlockAnimal("Berrinos/Momo");
        UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList("Berrinos/Momo");
        Rooms().Reinitialize();
        Rooms().Save();
    }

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
    EXPECT_EQ(Room(GothicRoom).LeftAnimalCountToUnlock(), 9) << "the others wait in their eggs";
    Hatch(3);
    UnhatchedAnimalsData::AddUnclaimedAnimal("Pompkins/Mimi");
    Rooms().Reinitialize();
    EXPECT_EQ(Room(GothicRoom).LeftAnimalCountToUnlock(), 1) << "one is a prize that nobody took";
    EXPECT_TRUE(Room(GothicRoom).ShowProgressBar());
    EXPECT_FALSE(Room(Kitchen).IsUnlockInProgress());
    EXPECT_EQ(Rooms().TryGetNextRoomToUnlock(), GothicRoom);
    EXPECT_EQ(Rooms().GetUnlockedRoomCount(), 2);
}

TEST_F(RoomUnlocking, IsNewsUntilThePlayerHasSeenIt) {
    Start();
    Hatch(0);
    Rooms().Reinitialize();
    Rooms().Save();
    EXPECT_EQ(Saved("LastUnlockedRoom"), "Beach");

    Hatch(7);
    for (int i = 0; i < 2; ++i) {
        const auto news = Rooms().Reinitialize();
        EXPECT_TRUE(news.hasNewRoomToUnlock && news.hasNewUnlockedAnimals);
    }
    EXPECT_EQ(Saved("LastUnlockedRoom"), "Kitchen") << "of two new ones the last";
    EXPECT_TRUE(Room(GothicRoom).IsUnlocked() && !Room(GothicRoom).WasUnlocked());
    EXPECT_THAT(Room(GothicRoom).GetNewAnimals(), ElementsAre(newAnimals[0], newAnimals[1], newAnimals[2]));

    Rooms().Save();
    EXPECT_TRUE(Room(GothicRoom).WasUnlocked());
    EXPECT_EQ(Room(GothicRoom).GetPrevAnimalKey(1), newAnimals[1]);
    EXPECT_THAT(Room(GothicRoom).GetNewAnimals(), ElementsAre());
    const auto news = Rooms().Reinitialize();
    EXPECT_FALSE(news.hasNewRoomToUnlock || news.hasNewUnlockedAnimals);
}

TEST_F(RoomUnlocking, IsOldAfterARestart) {
    Start();
    Hatch(3);
    Restart();
    EXPECT_TRUE(Room(GothicRoom).WasUnlocked());
    EXPECT_FALSE(Rooms().Reinitialize().hasNewRoomToUnlock);
}

TEST_F(RoomUnlocking, ThemesFiveWonLevelsAfterTheNewestRoomAndThenAny) {
    Start();
    Hatch(3);
    Rooms().SetLastUnlockedRoom(GothicRoom, 0);
    Rooms().Reinitialize();
    for (int won = 0; won < 7; ++won) {
        EXPECT_EQ(Rooms().GetRoomType().isRandom, won >= 5);
        if (won < 5) EXPECT_EQ(Rooms().GetRoomType().roomType, GothicRoom);
        Rooms().IncrementLastUnlockedRoomUseCount();
    }
    std::set<DollhouseRoomType> themes;
    for (int i = 0; i < 50; ++i) themes.insert(Rooms().GetRoomType().roomType);
    EXPECT_THAT(themes, ElementsAre(ColorRoom, Beach, GothicRoom));
}

/// A developer had opened it, or an older house had it.
TEST_F(RoomUnlocking, ForgetsALastRoomThatIsNotOpen) {
    Start();
    for (const char* room : {"Kitchen", "Bathroom"}) {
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
    EXPECT_EQ(Rooms().GetUnlockedRoomCount(), 7);
    EXPECT_EQ(Rooms().TryGetNextRoomToUnlock(), std::nullopt);
    Debugging::TessaryDebugTab::OnAllRoomsUnlocked(false);
    EXPECT_TRUE(Rooms().IsRoomLocked(GothicRoom));
    EXPECT_EQ(changes, 2);
}

}
