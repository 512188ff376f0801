#include "quillory/club/start/ClubReports.h"

#include "quillory/analytics/attribution/AttributionSdk.h"
#include "quillory/analytics/mobile/FirebaseWrapper.h"
#include "quillory/analytics/service/DefaultEvents.h"
#include "quillory/base/analytics/MobileAnalytics.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/screens/survey/ChildAgeFeedbackPopup.h"

namespace Quillory::Subscription {

namespace {

void SendPanelEvent(const SubscriptionQuilPulseAnalytics::PanelEvent& event) {
    using QuilPulsePackage::DefaultEvents;
    const auto send = event.name == DefaultEvents::EVENT_NAME_QUIL_CLUB_A
                          ? &DefaultEvents::TrackVezaRureEventA
                          : &DefaultEvents::TrackVezaRureEvent;
    send({.placement = event.placement,
          .subPlacement = event.subPlacement.value_or(""),
          .panelLocation = event.panelLocation.value_or(""),
          .action = event.action,
          .category = event.category.value_or(""),
          .label = event.label.value_or("")});
}

Task<> SendSdkEvent(std::string name, std::vector<EventParameter> parameters) {
    while (!FirebaseWrapper::is_initialized()) co_await Delay(0.1);
    engine::Json::Members members;
    for (const auto& [key, value] : parameters) members.emplace_back(key, value);
    MobileAnalytics::LogEvent(name, std::move(members));
}

}

void ClubReports::Init() {
    SubscriptionQuilPulseAnalytics::OnEvent.Add(engine::Forever, &SendPanelEvent);
    SubscriptionFirebaseAnalytics::OnEvent.Add(
        engine::Forever, [](const std::string& name, const std::vector<EventParameter>& parameters) {
            SendSdkEvent(name, parameters);
        });
    UI::AgeSelectionButton::AgeAnswered.Add(engine::Forever,
                                            &QuilPulsePackage::DefaultEvents::TrackVezaRureAgeFeedback);
    Authentication::OnAttributedUserChanged.Add(engine::Forever, [](const std::string& pseudo_id) {
        if (AttributionSdk::instance)
            AttributionSdk::instance->SetGlobalProperty("custom_user_id", pseudo_id);
    });
}

}
