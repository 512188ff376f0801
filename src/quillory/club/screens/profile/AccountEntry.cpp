#include "quillory/club/screens/profile/AccountEntry.h"

#include "engine/objects/routines/Answer.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Label.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/gate/SubscriptionParentalGatePopup.h"
#include "quillory/club/screens/account/ManageAccountView.h"
#include "quillory/club/screens/signing_in/SignInVezarureView.h"
#include "quillory/club/texts/ShowBeginning.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<DisplayNameContent> registeredName{"DisplayNameContent"};
const engine::Registered<SignInGroup> registeredGroup{"SignInGroup"};
const engine::Registered<SignInButton> registeredSignIn{"SignInButton"};
const engine::Registered<ManageAccountButton> registeredManage{"ManageAccountButton"};
}

void DisplayNameContent::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("imageLetterText", imageLetterText);
    field("emailText", emailText);
}

void DisplayNameContent::OnEnable() {
    Listen(AuthenticationData::OnSignedInStateChanged, [this](bool) { ShowName(); });
    Listen(AuthenticationData::OnAnonymousUserValueChanged, [this](bool) { ShowName(); });
    Listen(AuthenticationData::OnEmailAddressChanged, [this](const std::string&) { ShowName(); });
    ShowName();
}

void DisplayNameContent::ShowName() {
    std::string name = AuthenticationData::display_email;
    if (name.empty() || !AuthenticationData::signed_in) name = "Guest Account";
    ShowBeginning(*emailText, name);
    std::string_view rest = name;
    engine::TakeCharacter(rest);
    std::string letter = name.substr(0, name.size() - rest.size());
    if (letter.size() == 1 && letter[0] >= 'a' && letter[0] <= 'z') letter[0] += 'A' - 'a';
    imageLetterText->SetText(letter);
}

void SignInGroup::OnWake() {
    Listen(AuthenticationData::OnSignedInStateChanged, [this](bool) { Evaluate(); });
    Listen(AuthenticationData::OnAnonymousUserValueChanged, [this](bool) { Evaluate(); });
}

void SignInGroup::Evaluate() {
    Object().SetActive(!AuthenticationData::signed_in || AuthenticationData::anonymous_user);
}

void SignInButton::OnEnable() {
    Listen(OnClick, [](BasicButton&) { OpenSignIn(); });
}

Task<> SignInButton::OpenSignIn() {
    engine::Answer<bool> decision;
    Popups::SubscriptionParentalGatePopup::Open(decision);
    const std::optional<bool> hasPassed = co_await decision;
    if (hasPassed.value_or(false)) Views::SignInVezarureView::Open();
}

void ManageAccountButton::Fields(engine::FieldVisitor& field) {
    BasicButton::Fields(field);
    field("buttonText", buttonText);
}

void ManageAccountButton::OnEnable() {
    Listen(AuthenticationData::OnSignedInStateChanged, [this](bool) { ShowText(); });
    Listen(OnClick, [](BasicButton&) {
        if (AuthenticationData::signed_in) {
            Views::ManageAccountView::Open();
        } else {
            Views::SignInVezarureView::Open();
        }
    });
    ShowText();
}

void ManageAccountButton::ShowText() {
    buttonText->SetText(SubscriptionLocalizationManager::GetUIValue(
        AuthenticationData::signed_in ? "profile_tab_manage_account_button" : "profile_tab_sign_in_button"));
}

}
