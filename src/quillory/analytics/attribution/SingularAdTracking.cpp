#include "quillory/analytics/attribution/SingularAdTracking.h"

#include "quillory/analytics/attribution/AttributionSdk.h"
#include "quillory/analytics/attribution/SingularWrapper.h"

namespace Quillory {

void SingularAdTracking::Init() {
    const auto tracking = std::make_shared<SingularAdTracking>();
    AnalyticsHelper::onTrackAdDayImpressionEvents.push_back(tracking);
    AnalyticsHelper::onTrackAdImpressionEvents.push_back(tracking);
}

void SingularAdTracking::TrackAdImpressionEvent(const AdImpression& impression) {
    const auto& [ad_network_title, ad_type, ad_impression_count, keyword, impression_data] = impression;
    SingularWrapper::TrackAdImpressionEvent(ad_network_title, ad_type, ad_impression_count);
    if (!impression_data || !AttributionSdk::instance) return;

    // The SDK itself drops it while it is stopped.
    engine::Json::Members revenue{{"ad_platform", impression_data->ad_platform},
                                  {"currency", impression_data->currency},
                                  {"revenue", impression_data->value}};
    for (const auto& [name, text] : {std::pair{"ad_unit_id", &impression_data->ad_unit_id},
                                     {"ad_unit_name", &impression_data->ad_unit_name},
                                     {"impression_id", &impression_data->impression_id},
                                     {"network_name", &impression_data->ad_source},
                                     {"placement_name", &impression_data->ad_placement},
                                     {"ad_type", &impression_data->ad_format}})
        if (!text->empty()) revenue.emplace_back(name, *text);
    AttributionSdk::instance->TrackAdRevenue(std::move(revenue));
}

void SingularAdTracking::TrackAdDayImpressionEvents(int days_since_install, const AdImpression& impression) {
    SingularWrapper::TrackAdFirst24hImpressions(days_since_install, impression.ad_impression_count);
}

}
