#include "quillory/analytics/events/QuilPulseAdTracker.h"

#include "quillory/analytics/service/DefaultEvents.h"
#include "quillory/base/ads/AdServices.h"

namespace Quillory::QuilPulsePackage {

void QuilPulseAdTracker::Init() {
    AnalyticsHelper::onTrackAdImpressionEvents.push_back(std::make_shared<QuilPulseAdTracker>());
}

void QuilPulseAdTracker::TrackAdImpressionEvent(const AdImpression& impression) {
    DefaultEvents::TrackAdImpression(impression, AdServices::total_shown);
}

}
