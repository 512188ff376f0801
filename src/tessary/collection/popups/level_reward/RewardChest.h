#pragma once
#include <string>
#include <vector>

#include "tessary/Tessary.h"

namespace Tessary::Shared {
class RewardChestAnimationsControllerUI;
}

namespace Tessary::Collection {

class RewardKap;

/// A chest with a kap for each piece in it.
class RewardChest : public Component {
public:
    /// Named by their animals. There are never more than the chest has kaps.
    void SetRewards(const std::vector<std::string>& animalKeys);
    /// The kaps lie in the chest, which is closed and rattles.
    void ResetChest();

    void Show(float time);
    void Hide(float time);
    /// Calls back when it is open; it stays so.
    void Open(Action callback);

    /// Those that hold a piece.
    const std::vector<Ref<RewardKap>>& FilledKaps() const { return filledKaps; }

    void Fields(engine::FieldVisitor& field) override;

private:
    Shared::RewardChestAnimationsControllerUI& Animations();

    Ref<Shared::RewardChestAnimationsControllerUI> chestAnimations;
    std::vector<Ref<RewardKap>> rewardKaps;
    /// Of the kaps in the chest.
    vec3 startOffset{0};

    bool isInitialized = false;
    std::vector<Ref<RewardKap>> filledKaps;
};

}
