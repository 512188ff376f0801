#include "quillory/club/start/SubscriptionTab.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/config/LocalOverrides.h"

namespace Quillory::Subscription {

namespace {

const engine::Registered<SubscriptionTabButtonScript> registeredSwitch{"SubscriptionTabButtonScript"};
const engine::Registered<SubscriptionTabButtonWithAction> registeredAction{"SubscriptionTabButtonWithAction"};
const engine::Registered<SubscriptionTabTextUpdate> registeredText{"SubscriptionTabTextUpdate"};

constexpr engine::Color ON{0, 1, 0, 1};
constexpr engine::Color OFF{1, 0, 0, 1};

std::string Line(const char* name, const std::string& value) {
    return name + (": " + value) + "\n";
}
std::string Line(const char* name, const AuthenticationDataBoolValue& value) {
    return Line(name, value ? "True" : "False");
}

}

void SubscriptionTabButtonScript::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("setting_name", setting_name);
    field("settings_value", settings_value);
    field("textTitle", textTitle);
    field("textButton", textButton);
    field("btn", btn);
    field("img", img);
}

void SubscriptionTabButtonScript::OnWake() {
    textTitle->SetText(setting_name);
    isEnabled = LocalOverrides::IsOn(settings_value);
    Show();
    Listen(btn->OnClick, &SubscriptionTabButtonScript::Toggle);
}

void SubscriptionTabButtonScript::Toggle() {
    isEnabled = !isEnabled;
    LocalOverrides::Set(settings_value, isEnabled);
    Show();
}

void SubscriptionTabButtonScript::Show() {
    textButton->SetText(isEnabled ? "Enabled" : "Disabled");
    img->SetColor(isEnabled ? ON : OFF);
}

void SubscriptionTabButtonWithAction::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("setting_name", setting_name);
    field("textTitle", textTitle);
    field("btn", btn);
}

void SubscriptionTabButtonWithAction::OnWake() {
    textTitle->SetText(setting_name);
    Listen(btn->OnClick, [this] { QuilLogger::Log(setting_name); });
}

void SubscriptionTabTextUpdate::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("textTitle", textTitle);
}

void SubscriptionTabTextUpdate::OnUpdate() {
    using Data = AuthenticationData;
    const std::string provider(engine::NameOf(Authentication::GetCurrentAuthProvider()));
    textTitle->SetText(
        Line("Authentication provider", provider) + "Authentication Data:\n" +
        Line(">Signed in", Data::signed_in) + Line(">Email added", Data::email_added) +
        Line(">Anonymous User", Data::anonymous_user) + Line(">Pseudo ID", Data::pseudo_id.Value()) +
        Line(">Display Email", Data::display_email.Value()) +
        Line(">Signed In Using Email", Data::signed_in_using_email) +
        Line(">Promotions Consent", Data::promotions_consent) +
        Line(">Newsletter Consent", Data::newsletter_consent) + Line(">Device ID", Authentication::DeviceID));
}

}
