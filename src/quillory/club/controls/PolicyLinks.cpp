#include "quillory/club/controls/PolicyLinks.h"

#include "engine/settings/Settings.h"
#include "quillory/base/links/UrlOpener.h"
#include "quillory/base/privacy/PrivacyPolicyController.h"
#include "quillory/club/controls/effects/PulseEffect.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<PrivacyPolicyButton> registeredButton{"PrivacyPolicyButton"};
const engine::Registered<TermsAndPrivacy> registeredLinks{
    engine::Registered<TermsAndPrivacy>("TermsAndPrivacy")
        .Calls("OpenPrivacyPolicyLink", &TermsAndPrivacy::OpenPrivacyPolicyLink)
        .Calls("OpenTermsOfServiceLink", &TermsAndPrivacy::OpenTermsOfServiceLink)};
}

void PrivacyPolicyButton::OnPointerUp(const engine::PointerEvent&) {
    PrivacyPolicyController::Show();
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
}

void TermsAndPrivacy::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("pulseEffect", pulseEffect);
    field("buttonclickSound", buttonclickSound);
}

void TermsAndPrivacy::Answer() {
    SubscriptionSoundManager::PlaySound(buttonclickSound.Get());
    if (pulseEffect) pulseEffect->DoPulseEffect();
}

void TermsAndPrivacy::OpenPrivacyPolicyLink() {
    Answer();
    PrivacyPolicyController::Show();
}

void TermsAndPrivacy::OpenTermsOfServiceLink() {
    Answer();
    UrlOpener::Show(engine::Settings::Text("publisher_site") + "/terms");
}

}
