#pragma once
#include <string>

#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class InputField;
}

namespace Quillory::Subscription::UI {
class ErrorMessage;
}

namespace Quillory::Subscription::Popups {

/// Asks whether the account shall really be deleted. Then the gate asks for a grown-up, and the account for
/// its password or for the account of the phone's maker.
class DeleteAccountPopup : public SubscriptionPopup {
public:
    static DeleteAccountPopup& Open() { return OpenPopup<DeleteAccountPopup>("DeleteAccountPopup"); }

    void OnClickDelete();
    void OnClickCancel() { Close(); }
};

/// Asks for the password of the account that is signed in.
class DeleteAccountPasswordPopup : public SubscriptionPopup {
public:
    /// Hears the access code that the right password gives. A closed popup calls nobody.
    static void Open(const Callback<const std::string&>& onTokenReceived);

    void OnClickedActivate();

    void Fields(engine::FieldVisitor& field) override;

private:
    Task<> Activating();

    Ref<UI::ErrorMessage> errorMessage;
    Ref<engine::InputField> passwordInput;
    Callback<const std::string&> callback;
};

}
