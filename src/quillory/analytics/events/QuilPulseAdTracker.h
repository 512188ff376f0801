#pragma once
#include "quillory/base/ads/AnalyticsHelper.h"

namespace Quillory::QuilPulsePackage {

/// Tells the service which ads were seen.
class QuilPulseAdTracker : public IOnTrackAdImpressionEvent {
public:
    /// Before the first scene.
    static void Init();

    AnalyticsHelper::Trackers GetTracker() const override { return AnalyticsHelper::quilpulse; }
    void TrackAdImpressionEvent(const AdImpression& impression) override;
};

}
