#include "tessary/collection/view/sets/CollectionSetData.h"

namespace Tessary::Collection {

namespace {
const engine::RegisteredData<CollectionSetDataList> registered{"CollectionSetDataList"};
}

void CollectionSetData::Fields(engine::FieldVisitor& field) {
    field("name", name);
    field("setName", setName);
    field("rewardIndexList", rewardIndexList);
    field("rewardAnimal", rewardAnimal);
}

void CollectionSetDataList::Fields(engine::FieldVisitor& field) {
    field("collectionSetDataList", collectionSetDataList);
}

AnimalDataList CollectionSetDataList::GetRewardAnimalDataList() const {
    AnimalDataList animals;
    for (const CollectionSetData& set : collectionSetDataList) animals.push_back(set.rewardAnimal);
    return animals;
}

}
