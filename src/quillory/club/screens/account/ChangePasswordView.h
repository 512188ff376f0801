#pragma once
#include <string>

#include "quillory/club/panel/SubscriptionView.h"
#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class InputField;
}

namespace Quillory::Subscription::UI {
class ErrorMessage;
}

namespace Quillory::Subscription::Views {

/// Takes a new password for the present one. It lies above the page that opened it.
class ChangePasswordView : public SubscriptionView {
public:
    static ChangePasswordView& Open() { return OpenView<ChangePasswordView>("ChangePasswordView"); }

    void OnClickChangePassword();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Task<> Changing(std::string current, std::string next);

    Ref<engine::InputField> currentPasswordInput;
    Ref<engine::InputField> newPasswordInput;
    Ref<engine::InputField> confirmNewPasswordInput;
    Ref<UI::ErrorMessage> errorMessage;
};

}

namespace Quillory::Subscription::Popups {

/// Says that the new password counts.
class ChangesSavedPopup : public SubscriptionPopup {
public:
    static ChangesSavedPopup& Open() { return OpenPopup<ChangesSavedPopup>("ChangesSavedPopup"); }
};

}
