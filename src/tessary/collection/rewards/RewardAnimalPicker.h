#pragma once
#include <map>
#include <span>

#include "tessary/collection/rewards/RewardAnimal.h"

namespace Tessary::Collection {

/// Chooses an animal for every reward while the plan of the chests is made: one that suits its colours and
/// that the player does not have, with the species in balance.
class RewardAnimalPicker {
public:
    /// Preferred animals come as soon as a reward suits them.
    RewardAnimalPicker(std::span<const TileColor> colorOrder, const AnimalDataList& animals,
                       const std::vector<std::string>& priorityAnimalKeys);

    /// Where none is left that suits, that is logged and the reward keeps no animal.
    void PickAnimals(std::vector<RewardAnimal>& rewards);

private:
    using Candidates = std::vector<AnimalSelectionData>;
    struct SpeciesLists {
        std::vector<AnimalSpeciesType> valid;
        std::vector<AnimalSpeciesType> other;
    };

    Candidates CandidatesFor(const RewardData& reward);
    SpeciesLists GetSpeciesLists() const;
    Candidates SelectMatchingAnimalsOfSelectedSpecies(const std::vector<AnimalSpeciesType>& speciesList,
                                                      const RewardData& reward);
    std::vector<TileColor> GetColorListFromFlags(const std::vector<ColorFlags>& flags) const;
    Candidates& ListOf(const AnimalSelectionData& animal);

    std::span<const TileColor> colorOrder;
    std::map<std::pair<TileColor, AnimalSpeciesType>, Candidates> species;
    Candidates speciesUniversal;
    Candidates priorityAnimalSelectionData;
    std::map<AnimalSpeciesType, int> speciesCounts;
};

}
