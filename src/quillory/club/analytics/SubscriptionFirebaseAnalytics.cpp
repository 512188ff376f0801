#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"

#include "engine/text/EnumNames.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription {

Task<> SubscriptionFirebaseAnalytics::TrackEvent(std::string event, std::string subEvent,
                                                 std::vector<EventParameter> parameters) {
    while (!SubscriptionDataConfig::settings) co_await Delay(0.1);
    auto& quotas = SubscriptionDataConfig::eventsConfig;
    if (!quotas || !quotas->CanSendEvent(event, subEvent)) co_return;
    if (!subEvent.empty()) parameters.insert(parameters.begin(), {"event_type", subEvent});
    OnEvent(event, parameters);
}

void SubscriptionFirebaseAnalytics::OnUserOpenSubscriptionPanel(SubscriptionButtonPlacement placement,
                                                                const std::string& subPlacement) {
    SubscriptionPlacement::SetPlacements(placement, subPlacement);
    if (placement == SubscriptionButtonPlacement::none)
        QuilLogger::LogWarning(
            "FirebaseTracking::OnUserOpenSubscriptionPanel - SubscriptionButtonPlacement "
            "should not be None!");
    std::vector<EventParameter> parameters{{"placement", std::string(engine::NameOf(placement))}};
    if (!subPlacement.empty()) parameters.push_back({"sub_placement", subPlacement});
    TrackEvent("opened_subscription_panel", {}, std::move(parameters));
}

}
