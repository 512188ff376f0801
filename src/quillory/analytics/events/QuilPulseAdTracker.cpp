#include "quillory/analytics/events/QuilPulseAdTracker.h"

#include "quillory/analytics/service/DefaultEvents.h"
#include "quillory/base/ads/AdServices.h"

namespace Quillory::QuilPulsePackage {

void QuilPulseAdTracker::Init() {
    AnalyticsHelper::onTrackAdImpressionEvents.push_back(std::make_shared<QuilPulseAdTracker>());
}

void QuilPulseAdTracker::TrackAdImpressionEvent(const std::string& ad_network_title,
                                                const std::string& ad_type,
                                                const std::string& ad_impression_count,
                                                const std::string& keyword,
                                                const ImpressionData* impression_data) {
    if (impression_data) {
        DefaultEvents::TrackAdImpression(ad_network_title, impression_data->ad_source, ad_type,
                                         AdServices::total_shown, ad_impression_count, keyword,
                                         impression_data->value, impression_data->currency);
    } else {
        DefaultEvents::TrackAdImpression(ad_network_title, ad_type, AdServices::total_shown,
                                         ad_impression_count, keyword);
    }
}

}
