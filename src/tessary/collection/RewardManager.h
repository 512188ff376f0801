#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Collection {

/// The plan of the reward chests.
class RewardManager : public Component {
public:
    /// Set when old saved data asks for a new plan.
    static inline bool RecalculateRewardsSavedataV3 = false;
    static inline bool RecalculateRewardsSavedataV4 = false;

    /// After the animals.
    void Initialize() {}
};

}
