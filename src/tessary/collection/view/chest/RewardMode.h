#pragma once
#include <optional>

#include "engine/events/Callback.h"

namespace Tessary::Collection {

/// For whom a chest is opened, and what comes after it.
struct RewardMode {
    /// The level that was won, nothing in the house.
    std::optional<int> levelNumber;
    bool isCoreGameTutorial = false;
    /// One more chest for an advertisement.
    bool offerRewardWithAd = false;
    /// Once, when all has landed and nothing more is wanted.
    engine::Action onRewardSequenceCompleted;
    /// The buttons click themselves after a while.
    bool allowAutoCompletion = false;
};

}
