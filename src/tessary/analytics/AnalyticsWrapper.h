#pragma once
#include <string_view>

namespace Tessary::Analytics {

/// Sends what the game reports to the publisher's analytics.
class AnalyticsWrapper {
public:
    static void TrackPageView(std::string_view sceneName) {}
};

}
