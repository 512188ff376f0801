#pragma once
#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class Image;
class InputField;
class Label;
class Toggle;
}

namespace Quillory::Subscription::UI {
class ErrorMessage;
}

namespace Quillory::Subscription::Popups {

/// Takes the address of a parent who would like to be asked for an opinion now and then.
class FeedbackEmailPopup : public SubscriptionPopup {
public:
    static FeedbackEmailPopup& Open() { return OpenPopup<FeedbackEmailPopup>("FeedbackEmailPopup"); }

    void Show() override;
    void SubmitButtonClicked();
    void OnToggleValueChanged(bool isOn);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Task<> Submitting();

    Ref<engine::Toggle> checkbox;
    Ref<engine::InputField> inputField;
    Ref<engine::Image> checkboxBackground;
    Ref<engine::Label> checkBoxText;
    Ref<UI::ErrorMessage> errorMessage;
    engine::Color checkBoxColor;
    engine::Color checkBoxTextColor;
};

/// Thanks for it.
class FeedbackEmailConfirmedPopup : public SubscriptionPopup {
public:
    static FeedbackEmailConfirmedPopup& Open() {
        return OpenPopup<FeedbackEmailConfirmedPopup>("FeedbackEmailConfirmedPopup");
    }
};

}
