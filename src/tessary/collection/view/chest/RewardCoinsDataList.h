#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/authored/DataAsset.h"

namespace Tessary::Collection {

struct RewardCoinsData {
    /// For whoever edits the list.
    std::string name;
    int level = 0;
    int coins = 0;

    void Fields(engine::FieldVisitor& field);
};

/// The coins that each level pays when it is won.
class RewardCoinsDataList : public engine::DataAsset {
public:
    /// Nothing for a level that pays none.
    std::optional<int> TryGetCoinsReward(int level) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<RewardCoinsData> rewardCoinsDataList;
};

}
