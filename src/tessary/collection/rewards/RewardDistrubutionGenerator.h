#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "tessary/collection/rewards/RewardAnimal.h"

namespace Tessary::Collection {

/// The plan of the reward chests: which pieces of which animals each of them holds, made once for every
/// player. It also fixes the order of colours that belongs to this player. Chests are numbered from 1; a
/// piece is named by its animal's full key.
class RewardDistrubutionGenerator : public Component {
public:
    static constexpr int COLORS_COUNT = 7;
    /// Places in a chest.
    static constexpr int REWARDS_COUNT = 4;
    static constexpr std::string_view CHEST_REWARDS_SET_KEY = "ChestRewardsSet";
    static constexpr std::string_view REWARD_COLORS_KEY = "RewardColors";
    static constexpr std::string_view REWARD_ANIMALS_KEY = "RewardAnimals";

    /// Loads the plan, or makes it when there is none or when old saved data asks for a new one.
    void Initialize();

    const std::vector<TileColorType>& TileColorTypes() const { return tileColorTypes; }
    TileColorType GetColorType(int position) const { return tileColorTypes.at(position); }

    std::vector<std::string> GetRewardsAtIndex(int chestIndex) const;
    bool IsRewardAvailable(int chestIndex) const { return !GetRewardsAtIndex(chestIndex).empty(); }
    int GetHighestRewardIndex() const;
    /// One for each authored reward; empty where no animal was found for it.
    const std::vector<std::string>& GetAllRewardAnimals() const { return rewardAnimalKeys; }
    /// The animal whose last piece lies in the chest. Empty, and an error in the log, when there is none.
    std::string GetRewardAnimalKeyAtRewardIndex(int chestIndex) const;

    /// Takes out so many pieces from this chest on. Later ones move up, but for those that complete an
    /// animal.
    void RemovePiecesFromRewards(const std::string& fullKey, int piecesCount, int fromRewardIndex);

    void Fields(engine::FieldVisitor& field) override;

private:
    /// An empty place holds an empty text.
    using Chest = std::vector<std::string>;

    void MakeColorOrder();
    /// False when it cannot be read.
    bool LoadColorOrder();

    void MakePlan();
    void CalculateRewardDistribution();
    void CheckChests();
    void SaveChests() const;
    void LoadPlan();
    /// A damaged name would cost the player an animal. One that lacks a piece takes the place.
    void ReplaceUnknownPieces();

    void CloseGaps(int fromRewardIndex);
    /// The next piece after a place that may move there; nothing when there is none.
    std::string* FindMovablePiece(int chestIndex, std::size_t place);
    bool CompletesAnimal(int chestIndex) const;

    /// In ascending order of their chests.
    std::vector<RewardAnimal> rewardAnimals;

    std::array<TileColor, COLORS_COUNT> colors{};
    /// The same colours as the board knows them.
    std::vector<TileColorType> tileColorTypes;
    std::map<int, Chest> chestRewards;
    std::vector<std::string> rewardAnimalKeys;
};

}
