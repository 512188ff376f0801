#pragma once
#include <string>
#include <vector>

#include "tessary/collection/AnimalData.h"

namespace Tessary::Collection {

/// Some animals of the reward chests that belong together, and the animal that they earn.
struct CollectionSetData {
    /// For whoever edits the list.
    std::string name;
    /// Its title, by which the view finds it.
    std::string setName;
    /// The chests that complete its animals.
    std::vector<int> rewardIndexList;
    Asset<AnimalData> rewardAnimal;

    void Fields(engine::FieldVisitor& field);
};

/// All sets, in the order in which they are shown.
class CollectionSetDataList : public engine::DataAsset {
public:
    const std::vector<CollectionSetData>& SetDataList() const { return collectionSetDataList; }
    AnimalDataList GetRewardAnimalDataList() const;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<CollectionSetData> collectionSetDataList;
};

}
