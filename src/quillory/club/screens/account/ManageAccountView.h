#pragma once
#include "quillory/club/panel/SubscriptionView.h"
#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class Label;
}

namespace Quillory::Subscription::Views {

/// What a parent can do with the club account. It goes when nobody is signed in any more.
class ManageAccountView : public SubscriptionView {
public:
    static ManageAccountView& Open() { return OpenView<ManageAccountView>("ManageAccountView"); }

    void OnClickEditDetails();
    void OnClickUserId();
    void OnClickDeleteAccount();
    void OnClickSignOut();
    void OnClickSignIn();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void SignedInChanged(bool isSignedIn);
    void AnonymousUserChanged(bool isAnonymous);

    Ref<engine::SceneObject> editDetailsButton;
    Ref<engine::SceneObject> deleteAccountButton;
    Ref<engine::SceneObject> singInButton;
    Ref<engine::SceneObject> singOutButton;
};

}

namespace Quillory::Subscription::Popups {

/// Shows by which name the club's server knows the parent, to be copied for the publisher's support.
class ProfileUserIdPopup : public SubscriptionPopup {
public:
    static ProfileUserIdPopup& Open() { return OpenPopup<ProfileUserIdPopup>("ProfileUserIdPopup"); }

    void OnClickUserIdCopy();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void ShowState();

    Ref<engine::Label> userIdText;
};

}
