#pragma once
#include <string>
#include <vector>

#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

struct EventParameter {
    std::string key;
    std::string value;
};

/// A few events for the phone's own analytics, as many as the club's configuration allows, and smaller steps
/// inside the club, which are only announced within the game.
class SubscriptionFirebaseAnalytics {
public:
    /// Waits for the configuration, and drops what it does not want.
    static Task<> TrackEvent(std::string event, std::string subEvent, std::vector<EventParameter> parameters);
    /// Whoever sends them on listens here.
    static inline Event<const std::string&, const std::vector<EventParameter>&> OnEvent;

    static void OnUserOpenSubscriptionPanel(SubscriptionButtonPlacement placement,
                                            const std::string& subPlacement);

    static inline Event<const std::string&> TrackedEvent;
    static void SignInSuccess() { TrackedEvent("sign_in_success"); }
    static void SignInFailed() { TrackedEvent("sign_in_failed"); }
    static void ParentalGateSuccess() { TrackedEvent("parental_gate_success"); }
    static void ParentalGateFailed() { TrackedEvent("parental_gate_failed"); }
    static void FeedbackEmailPopUpOpened() { TrackedEvent("feedback_email_popup_opened"); }
    static void ABTestingInit() { TrackedEvent("ab_testing_init"); }
};

}
