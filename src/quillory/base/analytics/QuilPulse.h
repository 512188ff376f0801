#pragma once
#include "quillory/base/analytics/QuilPulseListener.h"

namespace Quillory {

/// What a game tells the analytics service.
class QuilPulse {
public:
    /// `actionOnSent` receives the service's send result.
    static void TrackEvent(const CustomEvent& event, const Callback<int>& actionOnSent = {}) {
        QuilPulseListener::TrackCustomEvent(event, actionOnSent);
    }
    /// `timeSpent` in seconds.
    static void TrackPageView(const std::string& label, std::optional<int> timeSpent = {}) {
        QuilPulseListener::TrackPageView(label, timeSpent);
    }
};

}
