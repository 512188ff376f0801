#include "tessary/dollhouse/eggs/DollhouseEgg.h"
#include "tessary/dollhouse/HouseStage.h"

namespace Tessary::Dollhouse {

/// Two animals live in the house when others arrive in their eggs.
class Eggs : public HouseStage {
protected:
    Eggs() { Enter(2); }

    void Lay(std::size_t count) const {
        using Collection::UnhatchedAnimalsData;
        Collection::AnimalManager& manager = *Collection::AnimalManager::Instance;
        const auto all = manager.GetAllAnimalsData();
        for (std::size_t i = 2; i < 2 + count; ++i) {
            const std::string key = all[i]->FullKey();
            UnhatchedAnimalsData::RemoveUnclaimedAnimalFromList(key);
            manager.UnlockAnimal(key);
            UnhatchedAnimalsData::AddUnhatchedAnimal(key);
        }
        house->CheckForNewThings();
    }
    /// Taps all eggs at once, as often as they answer.
    void TapAll() const {
        for (DollhouseEgg* egg : house->Object().FindAllInChildren<DollhouseEgg>()) {
            if (!egg->CanClick()) continue;
            egg->OnClickStart({});
            egg->OnClickEnd({});
        }
    }
};

/// The first ones have gone before the last ones appear.
TEST_F(Eggs, AllHatchHoweverQuickTheFingersAre) {
    Lay(12);
    EXPECT_FALSE(house->IsTouchEnabled());
    EXPECT_TRUE(RunUntil([this] {
        TapAll();
        return house->IsTouchEnabled();
    }));
    EXPECT_EQ(Animals().size(), 14u);
}

TEST_F(Eggs, KeepTheFingersThoughACalledAnimalLands) {
    Lay(1);
    animals->SpawnAnimalFromKap(Animals().front()->AnimalKey(), {});
    RunUntil([this] { return !animals->IsSummoningAnimal(); }, 2);
    EXPECT_FALSE(house->IsTouchEnabled());
}

}
