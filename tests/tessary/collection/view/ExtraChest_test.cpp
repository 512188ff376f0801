#include "engine/ui/Canvas.h"
#include "quillory/ads/AdStage.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/view/CollectionViewController.h"
#include "tessary/shared/ui/buttons/ButtonBase.h"

using Tessary::Shared::UI::ButtonBase;

namespace Tessary::Collection {

/// The chest of a won level, with a network that has an ad.
class ExtraChest : public Quillory::AdStage {
protected:
    ExtraChest() {
        Quillory::SavedData::Init(false);
        AddAd(reward, network.service_id, "video");
        Start();
        engine::Instantiate(engine::Templates::Load("frame/game-root"));
        RunFrames(1);
        view.Initialize();
        view.Hide();
        view.ClaimRewards(2);
        view.SetRewardMode({.levelNumber = 2,
                            .offerRewardWithAd = true,
                            .onRewardSequenceCompleted = {&view, [this] { ++completed; }}});
        view.Show();
        Tick(1);
        Click("Beside/CollectButton");
        Tick(8);
    }

    ButtonBase& Button(const char* path) {
        return view.Object().Child("SafeArea/Grid/Rewards")->Child(path)->Get<ButtonBase>();
    }
    void Click(const char* path) { Button(path).Click(); }
    static int OpenedChests() {
        return Quillory::SavedData::GetInt(RewardManager::CURRENT_REWARD_SAVEDATA_KEY, 0);
    }

    Quillory::FakeNetwork& network = AddNetwork(17);
    CollectionViewController& view =
        engine::Instantiate(engine::Templates::Load("collection/view"),
                            &SceneObject::Create("Canvas").Add<engine::Canvas>().Object())
            .Get<CollectionViewController>();
    int completed = 0;
};

TEST_F(ExtraChest, OpensAfterAnAdAndIsTheLast) {
    EXPECT_EQ(completed, 0) << "the offer waits";
    Click("Beside/AdButton");
    // Taps beside the ad.
    Click("CloseButton");
    Click("Beside/AdButton");
    EXPECT_EQ(completed, 0);
    EXPECT_EQ(OpenedChests(), 1);
    network.AdCompleted(true);
    Tick(0.1);
    EXPECT_EQ(OpenedChests(), 2);
    EXPECT_EQ(view.GetAllClaimedRewards().size(), 8);
    Tick(8);
    EXPECT_EQ(completed, 1);
}

TEST_F(ExtraChest, IsNotForWhoeverLeavesTheAd) {
    Click("Beside/AdButton");
    network.AdCompleted(false);
    Tick(8);
    EXPECT_EQ(OpenedChests(), 1);
    EXPECT_EQ(completed, 1);
}

TEST_F(ExtraChest, CanBeLeftOnce) {
    Click("CloseButton");
    Click("CloseButton");
    Click("Beside/AdButton");
    Tick(1);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(OpenedChests(), 1);
}

}
