#pragma once
#include <string_view>

namespace Tessary::Analytics {

/// What happens in play, as it is reported.
class GameplayAnalytics {
public:
    /// Once on a device for each action.
    static void TrackFirstTime(std::string_view action) {}
};

}
