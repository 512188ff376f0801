#include "tessary/collection/view/chest/RewardCoinsDataList.h"

#include <algorithm>

namespace Tessary::Collection {

namespace {
const engine::RegisteredData<RewardCoinsDataList> registered{"RewardCoinsDataList"};
}

void RewardCoinsData::Fields(engine::FieldVisitor& field) {
    field("name", name);
    field("level", level);
    field("coins", coins);
}

void RewardCoinsDataList::Fields(engine::FieldVisitor& field) {
    field("rewardCoinsDataList", rewardCoinsDataList);
}

std::optional<int> RewardCoinsDataList::TryGetCoinsReward(int level) const {
    const auto found = std::ranges::find(rewardCoinsDataList, level, &RewardCoinsData::level);
    if (found == rewardCoinsDataList.end()) return {};
    return found->coins;
}

}
