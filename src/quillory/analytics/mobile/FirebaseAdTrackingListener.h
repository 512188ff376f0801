#pragma once
#include "quillory/base/ads/AnalyticsHelper.h"

namespace Quillory {

/// Tells the phone's own analytics which ads were seen.
class FirebaseAdTrackingListener : public IOnTrackAdImpressionEvent, public IOnTrackAdDayImpressionEvents {
public:
    /// Before the first scene.
    static void Init();

    AnalyticsHelper::Trackers GetTracker() const override { return AnalyticsHelper::firebase; }
    void TrackAdImpressionEvent(const AdImpression& impression) override;
    void TrackAdDayImpressionEvents(int days_since_install, const AdImpression& impression) override;

    /// In capitals when the analytics know that currency, "USD" otherwise.
    static std::string GetFirebaseCurrency(std::string currency);
};

}
