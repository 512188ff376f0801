#pragma once
#include <string_view>

#include "tessary/Tessary.h"

namespace Tessary::Analytics {

/// Reports each time the play of all runs together passes the next checkpoint.
class TotalGameplayTimeTracker : public Component {
public:
    static constexpr std::string_view LAST_TRACKED_PLAYTIME_KEY = "LastTrackedPlaytime";

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    void InitializeFromData();

    /// Seconds.
    double gameplayTime = 0;
    double nextTimeGroup = 0;
    double currentTimeGroup = 0;
    bool initialized = false;
};

}
