#include "engine/animation/SkeletonData.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/collection/GameStart.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/collection/UsedKapsData.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace Tessary::Collection {

class AnimalRecords : public GameStart {};

TEST_F(AnimalRecords, OfANewPlayerWaitInTheirEggs) {
    Start();
    EXPECT_THAT(Animals().GetAllUnlockedAnimalKeys(),
                ElementsAre("Pompkins/Bo", "Tinklets/Ding", "Berrinos/Ruby", "Hopsels/Lola", "Hopsels/Fips",
                            "Berrinos/Bruno"));
    EXPECT_EQ(Saved("UnlockedAnimals"), Saved("UnhatchedAnimalList"));
    EXPECT_TRUE(UnhatchedAnimalsData::IsAnimalUnhatched("Berrinos/Bruno"));
}

TEST_F(AnimalRecords, ComeBackWithTheirPieces) {
    Start();
    Animals().OverrideAnimalRequiredPieces("Pompkins/Olli", 5);
    Animals().IncreaseCollectedPieces("Pompkins/Olli", 3);
    EXPECT_EQ(Saved("AnimalData/Pompkins/Olli"), "3|5|False");
    Restart();
    std::string available;
    Animals().AnimalBecameAvailableEvent.Add(&root, [&](const std::string& key) { available = key; });
    Animals().IncreaseCollectedPieces("Pompkins/Olli", 2);
    EXPECT_EQ(available, "Pompkins/Olli");
    EXPECT_EQ(Saved("AnimalData/Pompkins/Olli"), "5|5|True");
    Restart();
    EXPECT_TRUE(Animals().IsAnimalUnlocked("Pompkins/Olli"));
    EXPECT_EQ(Animals().GetAllUnlockedAnimals().size(), 7);
}

TEST_F(AnimalRecords, KeepTheGameGoingWhenARecordIsBroken) {
    Save("AnimalData/Pompkins/Olli", "many|5|True");
    Save("AnimalData/Pompkins/Mimi", "2");
    engine::Log::KeepLines();
    Start();
    const auto lines = engine::Log::TakeLines();
    EXPECT_THAT(lines, Contains(HasSubstr("The record of Pompkins/Olli is ignored: \"many\" is no int")));
    EXPECT_THAT(lines, Contains(HasSubstr("The record of Pompkins/Mimi is ignored")));
    EXPECT_EQ(Animals().GetAnimal("Pompkins/Olli")->PiecesCollected, 0);
}

TEST_F(AnimalRecords, LoseTheirDoubleEggsWithTheFirstThatHatches) {
    Save("UnhatchedAnimalList", "A|B");
    UnhatchedAnimalsData::AddUnhatchedAnimal("A");
    EXPECT_EQ(Saved("UnhatchedAnimalList"), "A|B|A");
    EXPECT_EQ(UnhatchedAnimalsData::GetUnhatchedAnimalsCount(), 2);
    UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList("B");
    EXPECT_EQ(Saved("UnhatchedAnimalList"), "A");
}

TEST_F(AnimalRecords, AreNewOnTheBoardOnlyOnce) {
    UsedKapsData::SaveAsUsed("Pompkins/Bo");
    UsedKapsData::SaveAsUsed("Hopsels/Lola");
    UsedKapsData::SaveAsUsed("Pompkins/Bo");
    EXPECT_EQ(Saved("UsedKaps"), "Pompkins/Bo|Hopsels/Lola");
    EXPECT_TRUE(UsedKapsData::IsUsed("Hopsels/Lola"));
}

TEST_F(AnimalRecords, AllHaveAFaceOfTheirOwn) {
    Start();
    ASSERT_GE(Animals().GetAllAnimalsData().size(), 24);
    for (const auto& animal : Animals().GetAllAnimalsData()) {
        SCOPED_TRACE(animal->FullKey());
        const std::string skin = AnimalManager::GetAnimalSkinName(*animal);
        const auto rig = Animals().GetSkeletonData(animal->FullKey())->SkeletonDataAsset();
        EXPECT_TRUE(rig->FindSkin(skin.substr(0, skin.find('/')))) << "its colours";
        EXPECT_TRUE(rig->FindSkin(skin.substr(skin.find('/') + 1))) << "what it wears";
        EXPECT_TRUE(Animals().GetKapBackSprite(animal->FullKey())) << "one, two or seven colours";
        EXPECT_TRUE(std::ranges::is_sorted(animal->ColorTypes)) << "else no reward chest finds it";
        EXPECT_TRUE(animal->EggSprite);
    }
}

}
