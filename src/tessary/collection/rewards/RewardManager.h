#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "tessary/collection/AnimalData.h"
#include "tessary/shared/objects/Singleton.h"

namespace Tessary::Collection {

class RewardDistrubutionGenerator;

/// Walks through the reward chests: knows which was opened last, opens the next and hands its pieces to the
/// animals. Chests are numbered from 1.
class RewardManager : public Shared::Singleton<RewardManager> {
public:
    static constexpr std::string_view CURRENT_REWARD_SAVEDATA_KEY = "CurrentChestReward";

    /// Nothing asks for this older repair any more.
    static inline bool RecalculateRewardsSavedataV3 = false;
    /// Set when old saved data asks for a new plan, together with the animals that the player had
    /// ("V4UnlockedAnimals" in the session).
    static inline bool RecalculateRewardsSavedataV4 = false;

    /// After the animals.
    void Initialize();

    /// The first chest after the current one that holds a piece, -1 when none does.
    int GetNextRewardIndex() const;
    bool HasRewardsRemaining() const { return GetNextRewardIndex() != -1; }
    bool HasReward(int chestIndex) const;
    /// Empty chests count, too.
    int GetRemainingRewardCount() const;

    // A piece is named by its animal's full key.
    std::vector<std::string> GetCurrentReward() const;
    std::vector<std::string> GetNextReward() const;
    /// Opens the next chest and gives its pieces to the animals.
    std::vector<std::string> ClaimNextReward();

    /// The collection in its order: the animals from the start, then those of the chests.
    const AnimalDataList& GetRewardAnimals();
    /// Takes pieces that were bought out of the chests still to come.
    void RemovePiecesFromRewards(const std::string& fullKey, int piecesCount);
    /// The animal that the chest completes. Empty, and an error in the log, when there is none.
    std::string GetRewardAnimalKeyAtRewardIndex(int chestIndex) const;

    /// The order of colours that belongs to this player.
    TileColorType GetTileColorType(int position) const;
    const std::vector<TileColorType>& GetOrderedTileColorTypes() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// One that the plan does not have counts as its last.
    int LastOpened() const;
    /// After the plan was made anew: the player keeps every animal and has as many as before.
    void RepairProgress();
    void CreditOpenedChests();
    void RestoreAnimals(std::vector<std::string> oldAnimals);

    Ref<RewardDistrubutionGenerator> rewardDistrubutionGenerator;
    AnimalDataList availableAnimals;
};

}
