#include "tessary/collection/view/CollectionViewController.h"

#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/collection/view/RewardCoinsDataList.h"
#include "tessary/shared/coins/CoinsController.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<CollectionViewController> registered{"CollectionViewController"};
}

void CollectionViewController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rewardCoinsDataList", rewardCoinsDataList);
}

bool CollectionViewController::CanSetRewardMode() const {
    return RewardManager::Instance->HasRewardsRemaining();
}

void CollectionViewController::ClaimRewards(std::optional<int> levelNumber) {
    const std::optional<int> coins =
        levelNumber ? rewardCoinsDataList->TryGetCoinsReward(*levelNumber) : std::nullopt;
    if (coins) Shared::CoinsController::Instance->AddCoins(*coins, true);
    allRewards = RewardManager::Instance->ClaimNextReward(true);
}

void CollectionViewController::SetRewardMode(std::optional<int> /*levelNumber*/, bool /*isCoreGameTutorial*/,
                                             bool /*offerRewardWithAd*/, Action onRewardSequenceCompleted,
                                             bool /*allowAutoCompletion*/) {
    onRewardSequenceCompleted();
}

}
