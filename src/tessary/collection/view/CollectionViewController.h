#pragma once
#include <optional>
#include <string>

#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {
class ButtonBase;
}

namespace Tessary::Collection {

class RewardCoinsDataList;

/// Pays what a won level earns: the next reward chest, and coins. For now it has nothing to show, so whoever
/// asks it to show the rewards goes on at once.
class CollectionViewController : public Component {
public:
    Event<> OnHidden;
    /// Something in it is new, or no longer.
    Event<bool> OnUpdateNotifications;
    /// The child wants this animal in the house.
    Event<const std::string&> OnAnimalSummoned;

    void Initialize() {}
    bool IsShown() const { return false; }
    void Show(float /*showTime*/) {}
    void Hide(float /*hideTime*/) { OnHidden(); }
    bool CanShowNotification() const { return false; }

    /// There is another chest to open.
    bool CanSetRewardMode() const;
    /// The next chest, and the coins of the level if there is one. Both are saved at once.
    void ClaimRewards(std::optional<int> levelNumber);
    void SetRewardMode(std::optional<int> levelNumber, bool isCoreGameTutorial, bool offerRewardWithAd,
                       Action onRewardSequenceCompleted, bool allowAutoCompletion);
    /// The animals of all pieces that were claimed last, one entry for each piece.
    const std::vector<std::string>& GetAllClaimedRewards() const { return allRewards; }
    /// Nothing, as long as there is no chest to tap.
    Shared::UI::ButtonBase* GetCollectRewardButton() const { return nullptr; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Asset<RewardCoinsDataList> rewardCoinsDataList;

    std::vector<std::string> allRewards;
};

}
