#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/dollhouse/overlay/DollhouseCanvasReferences.h"
#include "tessary/dollhouse/overlay/RewardStarBar.h"
#include "tessary/dollhouse/stars/RewardStarManager.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/RefreshCount.h"

namespace Tessary::Dollhouse {

class RewardStars : public HouseStage {
protected:
    static bool IsPopupShown() {
        return engine::Scenes::Find<Shared::UI::PopupsController>()->IsPopupShown();
    }
    static bool IsBarShown() {
        return engine::Scenes::Find<DollhouseCanvas>()->References().StarBar().IsShown();
    }
};

TEST_F(RewardStars, AFullBarPaysAtOnceAndShowsItWhenTheHouseIsAtRest) {
    Quillory::SavedData::SetString(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY, "-1|4|5");
    Enter(1);
    const int before = Shared::RefreshCount::Get();
    house->DisableInput();
    RewardStarManager::Instance->IncreaseStarCount();
    RunFor(2);
    EXPECT_EQ(Shared::RefreshCount::Get(), before + 1);
    EXPECT_THAT(Quillory::SavedData::GetString(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY, ""),
                testing::EndsWith("|0|5"));
    EXPECT_FALSE(IsPopupShown());

    house->EnableInput();
    RunUntil([] { return IsPopupShown(); }, 2);
    RunUntil([] { return !IsPopupShown(); }, 5);
    EXPECT_TRUE(IsBarShown());
}

TEST_F(RewardStars, WhatIsLeftOverBeginsTheNextBar) {
    Quillory::SavedData::SetString(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY, "-1|4|5");
    Enter(1);
    for (int i = 0; i < 3; ++i) RewardStarManager::Instance->IncreaseStarCount();
    RunFor(2);
    EXPECT_THAT(Quillory::SavedData::GetString(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY, ""),
                testing::EndsWith("|2|5"));
}

/// The last eggs of all hatch, and nothing else will ever fill the bar.
struct LastEggs {
    const char* name;
    const char* barBefore;
    std::size_t count;
    int presents;
    const char* barAfter;
};
class LastStars : public RewardStars, public testing::WithParamInterface<LastEggs> {};

TEST_P(LastStars, LeaveAnEmptyBar) {
    const auto& [name, barBefore, count, presents, barAfter] = GetParam();
    Quillory::SavedData::SetString(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY, barBefore);
    const int had = Shared::RefreshCount::Get();
    Collection::AnimalManager& manager = *Collection::AnimalManager::Instance;
    const auto all = manager.GetAllAnimalsData();
    Enter(all.size() - count);
    for (std::size_t i = all.size() - count; i < all.size(); ++i) manager.UnlockAnimal(all[i]->FullKey());
    for (std::size_t i = all.size() - count; i < all.size(); ++i)
        animals->SpawnNewAnimalOnGround(all[i]->FullKey(), {-2, -6, 0});
    RunFor(10);
    EXPECT_EQ(Shared::RefreshCount::Get(), had + presents);
    EXPECT_THAT(Quillory::SavedData::GetString(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY, ""),
                testing::EndsWith(barAfter));
    EXPECT_FALSE(IsBarShown()) << "it would promise another present for ever";
}

INSTANTIATE_TEST_SUITE_P(House, LastStars,
                         testing::Values(LastEggs{"OneForTheLastPlace", "-1|7|8", 1, 1, "|0|8"},
                                         LastEggs{"OneForSixPlaces", "-1|2|8", 1, 1, "|0|8"},
                                         LastEggs{"TwoForTwoPlaces", "-1|6|8", 2, 1, "|0|8"},
                                         LastEggs{"TwoForTheLastPlace", "-1|7|8", 2, 1, "|0|8"},
                                         LastEggs{"NoneAnyMoreForTwoPlaces", "-1|3|5", 0, 1, "|0|5"},
                                         LastEggs{"NoneAnyMoreForAnEmptyBar", "-1|0|5", 0, 0, "|0|5"}),
                         [](const auto& test) { return test.param.name; });

}
