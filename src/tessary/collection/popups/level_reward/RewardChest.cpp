#include "tessary/collection/popups/level_reward/RewardChest.h"

#include <algorithm>

#include "tessary/collection/view/chest/RewardKap.h"
#include "tessary/shared/animation/characters/RewardChestAnimationsControllerUI.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<RewardChest> registered{"RewardChest"};
}

void RewardChest::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("chestAnimations", chestAnimations);
    field("rewardKaps", rewardKaps);
    field("startOffset", startOffset);
}

Shared::RewardChestAnimationsControllerUI& RewardChest::Animations() {
    if (!std::exchange(isInitialized, true)) chestAnimations->Init();
    return *chestAnimations;
}

void RewardChest::SetRewards(const std::vector<std::string>& animalKeys) {
    filledKaps.assign(rewardKaps.begin(),
                      rewardKaps.begin() + std::min(animalKeys.size(), rewardKaps.size()));
    for (std::size_t i = 0; i < filledKaps.size(); ++i) filledKaps[i]->Initialize(animalKeys[i]);
    ResetChest();
}

void RewardChest::ResetChest() {
    for (const auto& kap : rewardKaps) kap->Disable();
    for (const auto& kap : filledKaps) {
        kap->Enable();
        kap->Reset();
        kap->Object().SetLocalPosition(startOffset);
        kap->Object().SetLocalScale(0);
    }
    Animations().PlayIdleAnimation();
}

void RewardChest::Show(float time) {
    Animations().Show(time);
}

void RewardChest::Hide(float time) {
    Animations().Hide(time);
}

void RewardChest::Open(Action callback) {
    Animations().PlayOpenAnimation(std::move(callback));
}

}
