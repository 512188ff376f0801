/*
 * Turns authored rewards into a numbered row of chests, keeps that plan in saved data and answers
 * questions about it. Start-up settles the colour order first, since the animal picker works with
 * it, then reads the saved plan or makes a new one: pick animals, lay out their pieces, check the
 * chests, save. Later lookups read the chests in memory, and taking pieces out changes them and
 * saves again. Authored rewards and animal keys run in parallel, so a reward without an animal
 * keeps an empty key.
 */
#include "tessary/collection/rewards/RewardDistrubutionGenerator.h"

#include <algorithm>
#include <span>

#include "engine/log/Log.h"
#include "engine/time/Random.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/rewards/RewardAnimalPicker.h"
#include "tessary/collection/rewards/RewardManager.h"
#include "tessary/shared/progress/SavedList.h"
#include "tessary/shared/progress/SessionData.h"

using engine::Log;
using engine::Random;
using Quillory::Saved;
using Quillory::SavedData;
using Tessary::Shared::JoinSaved;
using Tessary::Shared::SplitSaved;

namespace Tessary::Collection {

namespace {

const engine::Registered<RewardDistrubutionGenerator> registered{"RewardDistrubutionGenerator"};

constexpr char Separator = ';';

using Generator = RewardDistrubutionGenerator;
Saved<std::string> savedColors{std::string(Generator::REWARD_COLORS_KEY)};
Saved<std::string> savedAnimals{std::string(Generator::REWARD_ANIMALS_KEY)};
/// An unreadable mark is one, too: a new plan would cost the player the pieces of opened chests.
Saved<int> planMark{std::string(Generator::CHEST_REWARDS_SET_KEY), 1};
Saved<int> lastOpenedChest{std::string(RewardManager::CURRENT_REWARD_SAVEDATA_KEY)};

// Chest 3 is saved as "ChestReward_3". Loading counts up from 1 and stops at the first missing
// key, so the numbers of a plan must have no gaps.
std::string ChestKey(int chestIndex) {
    return "ChestReward_" + std::to_string(chestIndex);
}

}

void RewardDistrubutionGenerator::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rewardAnimals", rewardAnimals);
}

void RewardDistrubutionGenerator::Initialize() {
    // The mark falls back to 1, so its value alone doesn't prove that a plan was saved.
    const bool hasPlan = planMark.IsSaved() && planMark == 1;
    if (!hasPlan || !LoadColorOrder()) MakeColorOrder();
    tileColorTypes.clear();
    for (const TileColor color : colors) tileColorTypes.push_back(ConvertTileColorEnum(color));

    if (hasPlan && !RewardManager::RecalculateRewardsSavedataV4) {
        LoadPlan();
    } else {
        MakePlan();
    }
}

// --- the order of colours -----------------------------------------------------------------------------

void RewardDistrubutionGenerator::MakeColorOrder() {
    using enum TileColor;
    colors = {Pink, Purple, Blue, Green, Orange, Red, Yellow};
    // The span is a view into colors, so the shuffle changes the last five places there; Pink and
    // Purple stay in front.
    std::span own = std::span(colors).subspan(2);
    Random::Shuffle(own);

    std::vector<std::string> numbers;
    for (const TileColor color : colors) numbers.push_back(std::to_string(static_cast<int>(color)));
    savedColors = JoinSaved(numbers, Separator);
}

bool RewardDistrubutionGenerator::LoadColorOrder() {
    const std::vector<std::string> numbers = SplitSaved(savedColors.Get(), Separator);
    const std::vector<std::string> all{"1", "2", "3", "4", "5", "6", "7"};
    // Needs each number from 1 to 7 exactly once, in whatever order: "1;1;3;4;5;6;7" fails. After
    // that the seven entries fit the array and one character is enough to read each.
    if (!std::is_permutation(numbers.begin(), numbers.end(), all.begin(), all.end())) {
        Log::Error("The saved order of colours is made anew: \"" + savedColors.Get() + "\"");
        return false;
    }
    std::transform(numbers.begin(), numbers.end(), colors.begin(),
                   [](const std::string& number) { return static_cast<TileColor>(number.front() - '0'); });
    return true;
}

// --- the plan -----------------------------------------------------------------------------------------

void RewardDistrubutionGenerator::MakePlan() {
    std::vector<std::string> priorityAnimalKeys;
    // The entry is read here but not removed, because RewardManager needs it again once the plan
    // is made.
    if (RewardManager::RecalculateRewardsSavedataV4)
        priorityAnimalKeys = Shared::SessionData::GetEntry<std::vector<std::string>>(
            Shared::SessionDataKeys::SAVEDATA_PATCH_V4_UNLOCKED_VALID_ANIMALS, {});

    AnimalManager& animals = *AnimalManager::Instance;
    RewardAnimalPicker(colors, animals.GetAllAnimalsData(), priorityAnimalKeys).PickAnimals(rewardAnimals);
    rewardAnimalKeys.clear();
    for (const RewardAnimal& slot : rewardAnimals) {
        rewardAnimalKeys.push_back(slot.animal.key);
        if (!slot.animal.key.empty())
            animals.OverrideAnimalRequiredPieces(slot.animal.key, slot.requiredPieces);
    }
    savedAnimals = JoinSaved(rewardAnimalKeys, Separator);

    CalculateRewardDistribution();
    CheckChests();
    SaveChests();
}

// Lays the last piece of an animal into the chest of its reward and scatters the others over that
// chest and the ones before it, so no piece comes after the chest that completes the animal. With
// rewardIndex 3 and requiredPieces 5, one piece goes to chest 3 and four go to random free places
// in chests 1 to 3.
void RewardDistrubutionGenerator::CalculateRewardDistribution() {
    std::vector<const RewardAnimal*> slots;
    for (const RewardAnimal& slot : rewardAnimals)
        if (!slot.animal.key.empty()) slots.push_back(&slot);
    // Early rewards have fewer chests to choose from, so their pieces are laid first.
    std::stable_sort(slots.begin(), slots.end(), [](const RewardAnimal* a, const RewardAnimal* b) {
        return a->rewardIndex < b->rewardIndex;
    });

    chestRewards.clear();
    // These go in before the scattering, so that no scattered piece can take their place and they
    // lie at the front, where FindMovablePiece looks for them.
    for (const RewardAnimal* slot : slots) chestRewards[slot->rewardIndex].push_back(slot->animal.key);

    for (const RewardAnimal* slot : slots) {
        // A chest is listed once per free place: with one piece in chest 1 and three in chest 2
        // the list is 1, 1, 1, 2, so emptier chests are drawn more often. Looking up a chest here
        // also creates it, which leaves no gap in the numbers.
        std::vector<int> freePlaces;
        for (int chest = 1; chest <= slot->rewardIndex; ++chest)
            for (int place = static_cast<int>(chestRewards[chest].size()); place < REWARDS_COUNT; ++place)
                freePlaces.push_back(chest);
        for (int pieces = slot->requiredPieces - 1; pieces > 0; --pieces) {
            if (freePlaces.empty()) {
                Log::Error("No place for " + std::to_string(pieces) + " pieces of " + slot->animal.key);
                break;
            }
            const auto place = freePlaces.begin() + Random::Int(0, static_cast<int>(freePlaces.size()));
            chestRewards[*place].push_back(slot->animal.key);
            freePlaces.erase(place);
        }
    }
}

void RewardDistrubutionGenerator::CheckChests() {
    for (auto& [index, chest] : chestRewards) {
        if (chest.empty()) {
            Log::Error("Chest " + std::to_string(index) + " has 0 rewards.");
        } else if (chest.size() > REWARDS_COUNT) {
            Log::Error("Chest " + std::to_string(index) + " has more than 4 rewards.");
        } else {
            // Fills up with empty texts, so that the chest has four places even where fewer pieces
            // lie.
            chest.resize(REWARDS_COUNT);
        }
    }
}

// Chests beyond the new end must go, or LoadPlan would read on into them: after a plan of 45
// chests, one of 40 deletes 41 to 45.
void RewardDistrubutionGenerator::SaveChests() const {
    for (const auto& [index, chest] : chestRewards)
        SavedData::SetString(ChestKey(index), JoinSaved(chest, Separator));
    // The plan before this one may have been longer.
    for (int index = GetHighestRewardIndex() + 1; SavedData::HasKey(ChestKey(index)); ++index)
        SavedData::DeleteKey(ChestKey(index));
    planMark = 1;
}

void RewardDistrubutionGenerator::LoadPlan() {
    chestRewards.clear();
    for (int index = 1; SavedData::HasKey(ChestKey(index)); ++index)
        chestRewards[index] = SplitSaved(SavedData::GetString(ChestKey(index), ""), Separator);
    rewardAnimalKeys = SplitSaved(savedAnimals.Get(), Separator);
    ReplaceUnknownPieces();
    // Waits until the replacement is done, as that can leave empty texts too.
    for (auto& [index, chest] : chestRewards) std::erase(chest, "");
}

void RewardDistrubutionGenerator::ReplaceUnknownPieces() {
    const AnimalManager& animals = *AnimalManager::Instance;
    // An animal lacks a piece when those collected and those in unopened chests don't reach what
    // it needs: 3 collected and 4 to come make 7 of 8. The count is taken anew on each call, so a
    // piece just given to it in an unopened chest is included.
    const auto lacksPiece = [&](const std::string& key) {
        const Asset<AnimalData> animal = animals.GetAnimal(key);
        if (!animal || animals.IsAnimalUnlocked(key)) return false;
        // Bought pieces are in no chest.
        std::ptrdiff_t pieces = animal->PiecesCollected;
        for (const auto& [index, chest] : chestRewards)
            if (index > lastOpenedChest) pieces += std::ranges::count(chest, key);
        return pieces < animal->RequiredPieces;
    };
    for (auto& [index, chest] : chestRewards)
        for (std::string& piece : chest) {
            if (piece.empty() || animals.GetAnimal(piece)) continue;
            const auto lacking = std::ranges::find_if(rewardAnimalKeys, lacksPiece);
            std::string owner = lacking == rewardAnimalKeys.end() ? "" : *lacking;
            Log::Error("Chest " + std::to_string(index) + " has a piece of \"" + piece +
                       "\", which counts as one of \"" + owner + "\"");
            piece = std::move(owner);
        }
}

// --- what is in the chests ----------------------------------------------------------------------------

std::vector<std::string> RewardDistrubutionGenerator::GetRewardsAtIndex(int chestIndex) const {
    const auto found = chestRewards.find(chestIndex);
    if (found == chestRewards.end()) return {};
    Chest pieces = found->second;
    std::erase(pieces, "");
    return pieces;
}

int RewardDistrubutionGenerator::GetHighestRewardIndex() const {
    return chestRewards.empty() ? 0 : chestRewards.rbegin()->first;
}

std::string RewardDistrubutionGenerator::GetRewardAnimalKeyAtRewardIndex(int chestIndex) const {
    // Goes from the back, so the last of several rewards on one chest wins. The saved list may
    // differ in length from the authored one, hence the shorter of the two.
    for (std::size_t slot = std::min(rewardAnimals.size(), rewardAnimalKeys.size()); slot-- > 0;)
        if (rewardAnimals[slot].rewardIndex == chestIndex) return rewardAnimalKeys[slot];
    Log::Error("No reward animal found at index " + std::to_string(chestIndex));
    return "";
}

void RewardDistrubutionGenerator::RemovePiecesFromRewards(const std::string& fullKey, int piecesCount,
                                                          int fromRewardIndex) {
    // Clears the earliest matches first and leaves their places standing, because CloseGaps fills
    // them by position.
    for (auto chest = chestRewards.lower_bound(fromRewardIndex); chest != chestRewards.end(); ++chest)
        for (std::string& piece : chest->second)
            if (piecesCount > 0 && piece == fullKey) {
                piece.clear();
                --piecesCount;
            }
    if (piecesCount > 0) Log::Warning("Not enough pieces to remove for " + fullKey);
    CloseGaps(fromRewardIndex);
    SaveChests();
}

// Moves later pieces forward in their order. In a chest of "", B, "", C the first two places
// become B and C, and the other two draw on the chests after it. The swap carries the gap to where
// the piece came from, to be filled in its turn.
void RewardDistrubutionGenerator::CloseGaps(int fromRewardIndex) {
    for (auto chest = chestRewards.lower_bound(fromRewardIndex); chest != chestRewards.end(); ++chest)
        for (std::size_t place = 0; place < chest->second.size(); ++place) {
            if (!chest->second[place].empty()) continue;
            std::string* piece = FindMovablePiece(chest->first, place + 1);
            // Nothing behind this gap can move, so later gaps can't be filled either.
            if (!piece) return;
            std::swap(chest->second[place], *piece);
        }
}

std::string* RewardDistrubutionGenerator::FindMovablePiece(int chestIndex, std::size_t place) {
    // The start place holds for the first chest alone; later ones are searched from 0. Place 0 of
    // a chest that completes an animal is passed over, so its piece stays with its reward.
    for (auto chest = chestRewards.find(chestIndex); chest != chestRewards.end(); ++chest, place = 0)
        for (; place < chest->second.size(); ++place)
            if (!chest->second[place].empty() && !(place == 0 && CompletesAnimal(chest->first)))
                return &chest->second[place];
    return nullptr;
}

bool RewardDistrubutionGenerator::CompletesAnimal(int chestIndex) const {
    return std::any_of(rewardAnimals.begin(), rewardAnimals.end(),
                       [&](const RewardAnimal& slot) { return slot.rewardIndex == chestIndex; });
}

}
