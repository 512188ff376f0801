#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/popups/level_reward/LevelRewardPopup.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/shared/popups/PopupsController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"
#include "tessary/shared/ui/UiKit.h"

namespace Tessary::Collection {

class LevelReward : public Shared::UI::UiKit {
protected:
    static RewardManager& Rewards() { return *RewardManager::Instance; }

    void Open(bool offerExtraReward) {
        popup.Initialize(1, offerExtraReward, {engine::Forever, [this] { ++closed; }}, true);
        layer.Get<Shared::UI::PopupsController>().ShowPopup(popup);
    }
    bool IsShown(const char* path) { return popup.Object().Child(path)->IsActive(); }

    SceneObject& layer = Make(R"({
        "template": "ui/popups/layer", "PopupsController": { "popups": ["#LevelReward"] },
        "children": [{ "template": "collection/popups/level-reward", "LevelRewardPopup": { "popupsController": "#" } }]
    })");
    LevelRewardPopup& popup = layer.Child("LevelReward")->Get<LevelRewardPopup>();
    int closed = 0;
};

TEST_F(LevelReward, GoesOnByItselfUntilTheAnimalHasHatched) {
    // The first animal is complete with the first chest.
    const std::string animal = Rewards().GetRewardAnimalKeyAtRewardIndex(1);
    Rewards().ClaimNextReward();
    ASSERT_TRUE(AnimalManager::Instance->IsAnimalUnlocked(animal));
    Open(false);
    RunFor(popup.DelayUntilRewardButtonIsShown() + 0.1);
    EXPECT_TRUE(IsShown("Collect"));
    RunFor(8);
    EXPECT_FALSE(IsShown("Collect")) << "it has clicked itself";
    EXPECT_TRUE(IsShown("TapArea")) << "the egg waits for taps";
    EXPECT_EQ(closed, 0);
    RunFor(40);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(popup.Object().IsActive());
}

TEST_F(LevelReward, HatchesFasterUnderTaps) {
    Rewards().ClaimNextReward();
    Open(false);
    RunFor(1);
    popup.Object().Child("Collect")->Get<Shared::UI::ButtonBase>().Click();
    RunFor(5);
    for (int tap = 0; tap < 10; ++tap) {
        Tap({640, 360});
        RunFor(0.5);
    }
    EXPECT_EQ(closed, 1);
}

TEST_F(LevelReward, OffersOneMoreChest) {
    Rewards().ClaimNextReward();
    Open(true);
    RunFor(50);
    EXPECT_EQ(closed, 0);
    EXPECT_TRUE(IsShown("Claim") && IsShown("Close"));
    popup.Object().Child("Close")->Get<Shared::UI::ButtonBase>().Click();
    EXPECT_EQ(closed, 1);
}

}
