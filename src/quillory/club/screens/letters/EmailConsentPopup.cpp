#include "quillory/club/screens/letters/EmailConsentPopup.h"

#include "engine/ui/widgets/Toggle.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/EmailConsents.h"

namespace Quillory::Subscription::Popups {

namespace {
const engine::Registered<EmailConsentPopup> registered{
    engine::Registered<EmailConsentPopup>("EmailConsentPopup")
        .Calls("OnSaveClicked", &EmailConsentPopup::OnSaveClicked)};
}

void EmailConsentPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("promotionsToggle", promotionsToggle);
    field("newsletterToggle", newsletterToggle);
}

void EmailConsentPopup::OnEnable() {
    SubscriptionPopup::OnEnable();
    promotionsToggle->SetOn(AuthenticationData::promotions_consent);
    newsletterToggle->SetOn(AuthenticationData::newsletter_consent);
}

void EmailConsentPopup::OnSaveClicked() {
    const bool promotions = promotionsToggle->IsOn();
    const bool newsletter = newsletterToggle->IsOn();
    if (promotions != AuthenticationData::promotions_consent ||
        newsletter != AuthenticationData::newsletter_consent)
        EmailConsents::Decide(promotions, newsletter);
    Run(CloseOnceWritten());
}

/// A parent who sees the card go can rely on the choice, even if the phone ends the game in that moment.
Routine EmailConsentPopup::CloseOnceWritten() {
    for (const auto& toggle : {promotionsToggle, newsletterToggle}) toggle->SetInteractable(false);
    co_await Until(&SavedData::IsWritten);
    Close();
}

}
