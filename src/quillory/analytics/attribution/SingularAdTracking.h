#pragma once
#include "quillory/base/ads/AnalyticsHelper.h"

namespace Quillory {

/// Tells the attribution SDK which ads were seen and what they earned.
class SingularAdTracking : public IOnTrackAdImpressionEvent, public IOnTrackAdDayImpressionEvents {
public:
    /// Before the first scene.
    static void Init();

    AnalyticsHelper::Trackers GetTracker() const override { return AnalyticsHelper::singular; }
    void TrackAdImpressionEvent(const AdImpression& impression) override;
    void TrackAdDayImpressionEvents(int days_since_install, const AdImpression& impression) override;
};

}
