#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/stars/RewardStarManager.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/progress/RefreshCount.h"

namespace Tessary::Dollhouse {

class RewardStars : public HouseStage {
protected:
    static bool IsPopupShown() {
        return engine::Scenes::Find<Shared::UI::PopupsController>()->IsPopupShown();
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
}

}
