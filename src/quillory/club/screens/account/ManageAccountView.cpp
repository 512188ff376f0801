#include "quillory/club/screens/account/ManageAccountView.h"

#include "engine/settings/Platform.h"
#include "engine/ui/Label.h"
#include "quillory/club/accounts/Authentication.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/panel/ToastSystem.h"
#include "quillory/club/screens/account/ChangePasswordView.h"
#include "quillory/club/screens/account/DeleteAccountPopup.h"
#include "quillory/club/screens/signing_in/SignInVezarureView.h"

namespace Quillory::Subscription {

namespace {
const engine::Registered<Views::ManageAccountView> registeredView{
    engine::Registered<Views::ManageAccountView>("ManageAccountView")
        .Calls("OnClickEditDetails", &Views::ManageAccountView::OnClickEditDetails)
        .Calls("OnClickUserId", &Views::ManageAccountView::OnClickUserId)
        .Calls("OnClickDeleteAccount", &Views::ManageAccountView::OnClickDeleteAccount)
        .Calls("OnClickSignOut", &Views::ManageAccountView::OnClickSignOut)
        .Calls("OnClickSignIn", &Views::ManageAccountView::OnClickSignIn)};
const engine::Registered<Popups::ProfileUserIdPopup> registeredPopup{
    engine::Registered<Popups::ProfileUserIdPopup>("ProfileUserIdPopup")
        .Calls("OnClickUserIdCopy", &Popups::ProfileUserIdPopup::OnClickUserIdCopy)};
}

namespace Views {

void ManageAccountView::Fields(engine::FieldVisitor& field) {
    SubscriptionView::Fields(field);
    field("editDetailsButton", editDetailsButton);
    field("deleteAccountButton", deleteAccountButton);
    field("singInButton", singInButton);
    field("singOutButton", singOutButton);
}

void ManageAccountView::OnEnable() {
    SubscriptionView::OnEnable();
    Listen(AuthenticationData::OnSignedInStateChanged, &ManageAccountView::SignedInChanged);
    Listen(AuthenticationData::OnAnonymousUserValueChanged, &ManageAccountView::AnonymousUserChanged);
    SignedInChanged(AuthenticationData::signed_in);
    AnonymousUserChanged(AuthenticationData::anonymous_user);
}

void ManageAccountView::SignedInChanged(bool isSignedIn) {
    editDetailsButton->SetActive(AuthenticationData::signed_in_using_email);
    if (!isSignedIn) Close();
}

void ManageAccountView::AnonymousUserChanged(bool isAnonymous) {
    singInButton->SetActive(isAnonymous);
    singOutButton->SetActive(!isAnonymous);
    deleteAccountButton->SetActive(!isAnonymous);
}

void ManageAccountView::OnClickEditDetails() {
    ChangePasswordView::Open();
}

void ManageAccountView::OnClickUserId() {
    Popups::ProfileUserIdPopup::Open();
}

void ManageAccountView::OnClickDeleteAccount() {
    Popups::DeleteAccountPopup::Open();
}

void ManageAccountView::OnClickSignOut() {
    Authentication::SignOut(false);
    TakeNoInput();
    Object().Destroy();
}

void ManageAccountView::OnClickSignIn() {
    SignInVezarureView::Open();
    Close();
}

}

namespace Popups {

void ProfileUserIdPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("userIdText", userIdText);
}

void ProfileUserIdPopup::OnEnable() {
    SubscriptionPopup::OnEnable();
    Listen(AuthenticationData::OnPseudoIdChanged, [this](const std::string&) { ShowState(); });
    ShowState();
}

void ProfileUserIdPopup::ShowState() {
    const std::string id = AuthenticationData::pseudo_id;
    userIdText->Object().SetActive(AuthenticationData::signed_in && !id.empty());
    userIdText->SetText(id);
}

void ProfileUserIdPopup::OnClickUserIdCopy() {
    engine::Platform::CopyToClipboard(AuthenticationData::pseudo_id);
    UI::ToastSystem::Show("User ID copied!");
}

}

}
