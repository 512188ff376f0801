#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/overlay/DollhouseCanvas.h"
#include "tessary/dollhouse/overlay/DollhouseCanvasReferences.h"
#include "tessary/dollhouse/overlay/HexGamePlayButton.h"
#include "tessary/dollhouse/stars/RewardStarManager.h"
#include "tessary/dollhouse/stars/RoomRewardStar.h"
#include "tessary/shared/progress/RefreshCount.h"
#include "tessary/shared/ui/popups/PopupsController.h"

using Quillory::SavedData;

namespace Tessary::Dollhouse {

class RewardStars : public HouseStage {
protected:
    RewardStars() {
        SavedData::SetString(RewardStarManager::REWARD_STAR_DATA_SAVEDATA_KEY, "-1|0|2");
        Enter(4);
    }
    static RewardStarManager& Stars() { return *RewardStarManager::Instance; }
    static DollhouseCanvas& Overlay() { return *engine::Scenes::Find<DollhouseCanvas>(); }
};

TEST_F(RewardStars, AFullBarGivesItsRewardBeforeItIsShown) {
    const int before = Shared::RefreshCount::Get();
    Stars().IncreaseStarCount();
    Stars().IncreaseStarCount();
    RunFor(1.1);
    EXPECT_EQ(Shared::RefreshCount::Get(), before + 1);
    EXPECT_FALSE(Overlay().References().PlayButton().Interactable());
    RunFor(0.6);
    EXPECT_TRUE(Overlay().PopupsController().IsPopupShown())
        << "the count, once the picture is in the middle";
    RunFor(10);
    EXPECT_FALSE(Overlay().PopupsController().IsPopupShown());
    EXPECT_TRUE(Overlay().References().PlayButton().Interactable());
}

TEST_F(RewardStars, AThingGivesSomeOnceInAMinute) {
    std::vector<Ref<RoomRewardStar>> stars;
    EXPECT_TRUE(Stars().TryClaimRewardStars("Fridge", true, stars));
    EXPECT_FALSE(stars.empty());
    EXPECT_TRUE(Stars().HasActiveStars());
    EXPECT_FALSE(Stars().TryClaimRewardStars("Fridge", true, stars));
    EXPECT_TRUE(stars.empty());
    Stars().ClearUsedItemsAndCooldowns();
    EXPECT_TRUE(Stars().CanItemClaimRewardStars("Fridge"));
}

}
