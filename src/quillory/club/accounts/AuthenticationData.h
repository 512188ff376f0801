#pragma once
#include "quillory/club/accounts/AuthenticationDataValue.h"

namespace Quillory::Subscription {

/// Who is signed in to the club on this device, also after a restart and in the publisher's other apps.
class AuthenticationData {
public:
    /// Before the first scene: asks the shared store for every value.
    static void Init();
    /// Everything back to its default. Whatever changes by that tells its listeners.
    static void Clear();

    static constexpr const char* SUBSCRIPTION_SIGNED_IN = "subscription_signed_in";
    static constexpr const char* SUBSCRIPTION_ANONYMOUS_USER = "subscription_anonymous_user";
    static constexpr const char* SUBSCRIPTION_EMAIL_ADDED = "subscription_email_added";
    static constexpr const char* SUBSCRIPTION_SIGNED_IN_USING_EMAIL = "subscription_signed_in_with_email";
    static constexpr const char* SUBSCRIPTION_PROMOTIONS_CONSENT = "subscription_promotions_consent";
    static constexpr const char* SUBSCRIPTION_NEWSLETTER_CONSENT = "subscription_newsletter_consent";
    static constexpr const char* SUBSCRIPTION_PSEUDO_ID = "subscription_pseudo_id";
    static constexpr const char* SUBSCRIPTION_DISPLAY_EMAIL = "subscription_display_email";

    static inline AuthenticationDataBoolValue signed_in{SUBSCRIPTION_SIGNED_IN, false};
    static inline AuthenticationDataBoolValue anonymous_user{SUBSCRIPTION_ANONYMOUS_USER, false};
    static inline AuthenticationDataBoolValue email_added{SUBSCRIPTION_EMAIL_ADDED, false};
    /// With an address and a password, not with an account of the phone's maker.
    static inline AuthenticationDataBoolValue signed_in_using_email{SUBSCRIPTION_SIGNED_IN_USING_EMAIL,
                                                                    false};
    static inline AuthenticationDataBoolValue promotions_consent{SUBSCRIPTION_PROMOTIONS_CONSENT, false};
    static inline AuthenticationDataBoolValue newsletter_consent{SUBSCRIPTION_NEWSLETTER_CONSENT, false};
    /// What the club's server calls the account; empty when nobody is signed in.
    static inline AuthenticationDataStringValue pseudo_id{SUBSCRIPTION_PSEUDO_ID, ""};
    /// Of the account, whichever way it was signed in; empty when that is not known.
    static inline AuthenticationDataStringValue display_email{SUBSCRIPTION_DISPLAY_EMAIL, ""};

    // --- for screens that follow them
    static constexpr auto& OnSignedInStateChanged = signed_in.OnValueChanged;
    static constexpr auto& OnAnonymousUserValueChanged = anonymous_user.OnValueChanged;
    static constexpr auto& OnEmailAddedValueChanged = email_added.OnValueChanged;
    static constexpr auto& OnSignedInUsingEmailValueChanged = signed_in_using_email.OnValueChanged;
    static constexpr auto& OnPseudoIdChanged = pseudo_id.OnValueChanged;
    static constexpr auto& OnEmailAddressChanged = display_email.OnValueChanged;
};

}
