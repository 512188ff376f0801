/*
 * Turns one saved number, the chest opened last, into progress through the generator's plan.
 * Claiming moves that number on and gives the pieces found there to the animals. Initialize has to
 * run first, and when old saved data asks for a new plan it also rebuilds what the player had:
 * opened chests are credited, then missing animals are given back.
 */
#include "tessary/collection/rewards/RewardManager.h"

#include <algorithm>

#include "quillory/base/saved_data/Saved.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardDistrubutionGenerator.h"
#include "tessary/collection/UnhatchedAnimalsData.h"
#include "tessary/shared/progress/CollageUnlockAnimalData.h"
#include "tessary/shared/progress/SessionData.h"

using Tessary::Shared::SessionData;
using Tessary::Shared::SessionDataKeys;

namespace Tessary::Collection {

namespace {
const engine::Registered<RewardManager> registered{"RewardManager"};

Quillory::Saved<int> currentRewardIndex{std::string(RewardManager::CURRENT_REWARD_SAVEDATA_KEY)};
}

void RewardManager::Fields(engine::FieldVisitor& field) {
    Singleton::Fields(field);
    field("rewardDistrubutionGenerator", rewardDistrubutionGenerator);
}

void RewardManager::Initialize() {
    // The animals are reset before the generator runs, as its picker looks for ones the player
    // doesn't have. The flag must stay set until RepairProgress, because the generator reads it
    // too.
    if (RecalculateRewardsSavedataV4) {
        AnimalManager::Instance->ResetAnimalData();
        AnimalManager::Instance->UnlockInitialAnimals();
    }
    rewardDistrubutionGenerator->Initialize();
    if (RecalculateRewardsSavedataV4) RepairProgress();
}

// --- chests -------------------------------------------------------------------------------------------

int RewardManager::LastOpened() const {
    // A saved 50 counts as 42 in a plan of 42 chests, and 0 means that none is open yet.
    return std::clamp(currentRewardIndex.Get(), 0, rewardDistrubutionGenerator->GetHighestRewardIndex());
}

int RewardManager::GetNextRewardIndex() const {
    // Chests without pieces are passed over: after chest 4, with 5 empty and 6 filled, the next is
    // 6.
    for (int chest = LastOpened() + 1; chest <= rewardDistrubutionGenerator->GetHighestRewardIndex(); ++chest)
        if (HasReward(chest)) return chest;
    return -1;
}

bool RewardManager::HasReward(int chestIndex) const {
    return rewardDistrubutionGenerator->IsRewardAvailable(chestIndex);
}

int RewardManager::GetRemainingRewardCount() const {
    return rewardDistrubutionGenerator->GetHighestRewardIndex() - LastOpened();
}

std::vector<std::string> RewardManager::GetCurrentReward() const {
    return rewardDistrubutionGenerator->GetRewardsAtIndex(LastOpened());
}

std::vector<std::string> RewardManager::GetNextReward() const {
    return rewardDistrubutionGenerator->GetRewardsAtIndex(GetNextRewardIndex());
}

std::vector<std::string> RewardManager::ClaimNextReward() {
    const int next = GetNextRewardIndex();
    if (next == -1) return {};
    // The number moves first, since GetCurrentReward reads it. Empty chests passed over on the way
    // count as opened.
    currentRewardIndex = next;
    std::vector<std::string> pieces = GetCurrentReward();
    for (const std::string& animal : pieces) AnimalManager::Instance->IncreaseCollectedPieces(animal, 1);
    return pieces;
}

const AnimalDataList& RewardManager::GetRewardAnimals() {
    // The list is put together once and kept, so the plan has to exist at the first call.
    if (availableAnimals.empty()) {
        const AnimalManager& animals = *AnimalManager::Instance;
        availableAnimals = animals.GetAnimalsData(animals.InitialAnimalKeys());
        for (const auto& animal : animals.GetAnimalsData(rewardDistrubutionGenerator->GetAllRewardAnimals()))
            availableAnimals.push_back(animal);
    }
    return availableAnimals;
}

void RewardManager::RemovePiecesFromRewards(const std::string& fullKey, int piecesCount) {
    rewardDistrubutionGenerator->RemovePiecesFromRewards(fullKey, piecesCount, LastOpened() + 1);
}

std::string RewardManager::GetRewardAnimalKeyAtRewardIndex(int chestIndex) const {
    return rewardDistrubutionGenerator->GetRewardAnimalKeyAtRewardIndex(chestIndex);
}

TileColorType RewardManager::GetTileColorType(int position) const {
    return rewardDistrubutionGenerator->GetColorType(position);
}

const std::vector<TileColorType>& RewardManager::GetOrderedTileColorTypes() const {
    return rewardDistrubutionGenerator->TileColorTypes();
}

// --- old saved data -----------------------------------------------------------------------------------

void RewardManager::RepairProgress() {
    const auto oldAnimals = SessionData::GetEntry<std::vector<std::string>>(
        SessionDataKeys::SAVEDATA_PATCH_V4_UNLOCKED_VALID_ANIMALS, {});
    SessionData::RemoveEntry(SessionDataKeys::SAVEDATA_PATCH_V4_UNLOCKED_VALID_ANIMALS);
    RecalculateRewardsSavedataV4 = false;

    // Credits come first, because RestoreAnimals skips animals that they have completed.
    CreditOpenedChests();
    RestoreAnimals(oldAnimals);

    // Nobody hatches an old friend again, nor one that is not there any more.
    AnimalManager& animals = *AnimalManager::Instance;
    for (const std::string& key : UnhatchedAnimalsData::GetUnhatchedAnimals())
        UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(key);
    for (const auto& animal : animals.GetAllUnlockedAnimals())
        if (!animal->IsIAP) Shared::CollageUnlockAnimalData::AddCollageUnlockReady(animal->FullKey());
    // Bought animals follow only now, as RestoreAnimals compares numbers that leave them out.
    animals.UnlockIAPAnimals();
    for (const std::string& key : oldAnimals) UnhatchedAnimalsData::RemoveUnhatchedAnimalFromList(key);
}

void RewardManager::CreditOpenedChests() {
    // Adds up first, so that an animal gets its pieces in one call: A and B in chest 1 and A in
    // chest 2 give A 2 and B 1. Chests start at 1, so 0 adds nothing.
    std::vector<std::pair<std::string, int>> counts;
    for (int chest = 0; chest <= LastOpened(); ++chest)
        for (const std::string& animal : rewardDistrubutionGenerator->GetRewardsAtIndex(chest)) {
            const auto known = std::find_if(counts.begin(), counts.end(),
                                            [&](const auto& count) { return count.first == animal; });
            if (known == counts.end()) {
                counts.emplace_back(animal, 1);
            } else {
                ++known->second;
            }
        }
    for (const auto& [animal, count] : counts)
        AnimalManager::Instance->IncreaseCollectedPieces(animal, count);
}

// Works on its own copy of the list, since RepairProgress still needs the bought animals that are
// removed from it here.
void RewardManager::RestoreAnimals(std::vector<std::string> oldAnimals) {
    AnimalManager& animals = *AnimalManager::Instance;
    std::erase_if(oldAnimals, [&](const std::string& key) { return animals.IsAnimalIAP(key); });
    const auto restore = [&](const std::string& key) {
        const Asset<AnimalData> animal = animals.GetAnimal(key);
        if (!animal || animals.IsAnimalUnlocked(key)) return;
        const int pieces = animal->RequiredPieces;
        // Gives the full number at once, then takes as many out of unopened chests; where fewer
        // are left there, the generator takes those and logs a warning.
        animals.IncreaseCollectedPieces(key, pieces);
        RemovePiecesFromRewards(key, pieces);
    };

    // The old animals come first, as they may already make up the number. If 12 were owned and 10
    // are unlocked after this, the next loop gives out the first two locked ones of the plan,
    // checking the number again before each.
    for (const std::string& key : oldAnimals) restore(key);
    // Others take the place of those that the game doesn't know any more.
    for (const std::string& key : rewardDistrubutionGenerator->GetAllRewardAnimals())
        if (animals.GetAllUnlockedAnimals().size() < oldAnimals.size()) restore(key);
}

}
