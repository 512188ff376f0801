#include "tessary/collection/rewards/RewardAnimalPicker.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/time/Random.h"

namespace Tessary::Collection {

namespace {

/// "Color1, Color2"
std::string TextOf(const std::vector<ColorFlags>& flags) {
    std::string text;
    for (const ColorFlags flag : flags)
        text += (text.empty() ? "" : ", ") + std::string(engine::NameOf(flag));
    return text.empty() ? "None" : text;
}

}

RewardAnimalPicker::RewardAnimalPicker(std::span<const TileColor> colorOrder, const AnimalDataList& animals,
                                       const std::vector<std::string>& priorityAnimalKeys)
    : colorOrder(colorOrder) {
    for (const auto& member : engine::NamesOf<AnimalSpeciesType>().members)
        speciesCounts[static_cast<AnimalSpeciesType>(member.value)] = 0;
    for (const Asset<AnimalData>& animal : animals) {
        // The latter belong to everybody, even while saved data is being repaired.
        if (animal->IsUnlocked || animal->IsIAP) continue;
        const AnimalSelectionData candidate(*animal);
        ListOf(candidate).push_back(candidate);
        if (!candidate.isUniversal && std::find(priorityAnimalKeys.begin(), priorityAnimalKeys.end(),
                                                candidate.key) != priorityAnimalKeys.end())
            priorityAnimalSelectionData.push_back(candidate);
    }
}

void RewardAnimalPicker::PickAnimals(std::vector<RewardAnimal>& rewards) {
    for (RewardAnimal& slot : rewards) {
        const Candidates candidates = CandidatesFor(slot.reward);
        if (candidates.empty()) {
            engine::Log::Error("No animals found for reward " + std::to_string(&slot - rewards.data()) +
                               ", requirements: Colors(" + TextOf(slot.reward.primaryColor) + ")(" +
                               TextOf(slot.reward.secondaryColor) + ")");
            slot.animal = {};
            continue;
        }
        slot.animal = engine::Random::Pick(candidates);
        Candidates& list = ListOf(slot.animal);
        list.erase(std::find(list.begin(), list.end(), slot.animal));
        ++speciesCounts[slot.animal.species];
    }
}

RewardAnimalPicker::Candidates RewardAnimalPicker::CandidatesFor(const RewardData& reward) {
    if (reward.isUniversal) return speciesUniversal;
    const SpeciesLists lists = GetSpeciesLists();
    Candidates candidates = SelectMatchingAnimalsOfSelectedSpecies(lists.valid, reward);
    return candidates.empty() ? SelectMatchingAnimalsOfSelectedSpecies(lists.other, reward) : candidates;
}

RewardAnimalPicker::SpeciesLists RewardAnimalPicker::GetSpeciesLists() const {
    const int fewest =
        std::min_element(speciesCounts.begin(), speciesCounts.end(), [](const auto& a, const auto& b) {
            return a.second < b.second;
        })->second;
    SpeciesLists lists;
    for (const auto& [type, count] : speciesCounts)
        (count <= fewest + 1 ? lists.valid : lists.other).push_back(type);
    return lists;
}

RewardAnimalPicker::Candidates RewardAnimalPicker::SelectMatchingAnimalsOfSelectedSpecies(
    const std::vector<AnimalSpeciesType>& speciesList, const RewardData& reward) {
    // Animals list their colours in the order of the names, too.
    std::vector<std::pair<TileColor, TileColor>> pairs;
    for (const TileColor primary : GetColorListFromFlags(reward.primaryColor)) {
        if (reward.secondaryColor.empty()) pairs.emplace_back(primary, TileColor::None);
        for (const TileColor secondary : GetColorListFromFlags(reward.secondaryColor)) {
            const bool isInOrder = engine::NameOf(primary) <= engine::NameOf(secondary);
            pairs.emplace_back(isInOrder ? primary : secondary, isInOrder ? secondary : primary);
        }
    }

    const auto preferred = std::find_if(
        priorityAnimalSelectionData.begin(), priorityAnimalSelectionData.end(),
        [&](const AnimalSelectionData& animal) {
            return std::find(pairs.begin(), pairs.end(),
                             std::pair(animal.primaryColor, animal.secondaryColor)) != pairs.end();
        });
    if (preferred != priorityAnimalSelectionData.end()) {
        const AnimalSelectionData animal = *preferred;
        priorityAnimalSelectionData.erase(preferred);
        return {animal};
    }

    Candidates matches;
    for (const auto& [primary, secondary] : pairs)
        for (const AnimalSpeciesType type : speciesList)
            for (const AnimalSelectionData& animal : species[{primary, type}])
                if (animal.secondaryColor == secondary) matches.push_back(animal);
    return matches;
}

std::vector<TileColor> RewardAnimalPicker::GetColorListFromFlags(const std::vector<ColorFlags>& flags) const {
    std::vector<TileColor> colors;
    for (std::size_t place = 0; place < colorOrder.size(); ++place)
        if (std::find(flags.begin(), flags.end(), static_cast<ColorFlags>(1 << place)) != flags.end())
            colors.push_back(colorOrder[place]);
    return colors;
}

RewardAnimalPicker::Candidates& RewardAnimalPicker::ListOf(const AnimalSelectionData& animal) {
    return animal.isUniversal ? speciesUniversal : species[{animal.primaryColor, animal.species}];
}

}
