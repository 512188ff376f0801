#include "quillory/club/screens/letters/FeedbackEmailPopup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Toggle.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/Credentials.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"
#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"
#include "quillory/club/screens/WhileLoading.h"
#include "quillory/club/texts/ErrorMessage.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"

namespace Quillory::Subscription::Popups {

namespace {
const engine::Registered<FeedbackEmailPopup> registered{
    engine::Registered<FeedbackEmailPopup>("FeedbackEmailPopup")
        .Calls("SubmitButtonClicked", &FeedbackEmailPopup::SubmitButtonClicked)};
const engine::Registered<FeedbackEmailConfirmedPopup> registeredConfirmed{"FeedbackEmailConfirmedPopup"};
}

void FeedbackEmailPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("checkbox", checkbox);
    field("inputField", inputField);
    field("checkboxBackground", checkboxBackground);
    field("checkBoxText", checkBoxText);
    field("errorMessage", errorMessage);
}

void FeedbackEmailPopup::OnEnable() {
    SubscriptionPopup::OnEnable();
    Listen(checkbox->OnChanged, &FeedbackEmailPopup::OnToggleValueChanged);
}

void FeedbackEmailPopup::Show() {
    SubscriptionPopup::Show();
    SubscriptionFirebaseAnalytics::FeedbackEmailPopUpOpened();
    checkBoxColor = checkboxBackground->GetColor();
    checkBoxTextColor = checkBoxText->GetColor();
}

void FeedbackEmailPopup::OnToggleValueChanged(bool isOn) {
    if (!isOn) return;
    checkboxBackground->SetColor(checkBoxColor);
    checkBoxText->SetColor(checkBoxTextColor);
}

void FeedbackEmailPopup::SubmitButtonClicked() {
    constexpr engine::Color RED{1, 0, 0, 1};
    errorMessage->Hide();
    const bool isEmailValid = Credentials::IsEmailValid(inputField->GetText());
    if (isEmailValid && checkbox->IsOn()) {
        Submitting();
        return;
    }
    if (!isEmailValid) {
        if (inputField->placeholder) inputField->placeholder->SetColor(RED);
        inputField->label->SetColor(RED);
    }
    if (!checkbox->IsOn()) {
        checkboxBackground->SetColor(RED);
        checkBoxText->SetColor(RED);
    }
}

Task<> FeedbackEmailPopup::Submitting() {
    const Ref<FeedbackEmailPopup> self = this;
    const auto reply = co_await WhileLoading(DatabaseConnector::AddFeedbackEmail(inputField->GetText()));
    if (reply) AuthenticationData::email_added = true;
    if (!self) co_return;
    if (reply) {
        FeedbackEmailConfirmedPopup::Open();
        Close();
    } else if (!reply.IsRefused()) {
        errorMessage->ShowError(SubscriptionLocalizationManager::GetUIValue("no_answer"));
    }
}

}
