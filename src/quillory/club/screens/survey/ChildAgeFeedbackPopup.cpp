#include "quillory/club/screens/survey/ChildAgeFeedbackPopup.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "quillory/base/saved_data/Saved.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription {

namespace {

const engine::Registered<UI::AgeSelectionButton> registeredButton{"AgeSelectionButton"};
const engine::Registered<Popups::ChildAgeFeedbackPopup> registeredPopup{
    engine::Registered<Popups::ChildAgeFeedbackPopup>("ChildAgeFeedbackPopup")
        .Calls("XButtonClose", &Popups::ChildAgeFeedbackPopup::XButtonClose)
        .Calls("BackgroundClose", &Popups::ChildAgeFeedbackPopup::BackgroundClose)
        .Calls("OnAnswerRefusal", &Popups::ChildAgeFeedbackPopup::OnAnswerRefusal)
        .Calls("OnAnswerSubmit", &Popups::ChildAgeFeedbackPopup::OnAnswerSubmit)};

constexpr const char* X_BUTTON = "x_button";
constexpr const char* BACKGROUND = "background";
constexpr const char* ANSWER_REFUSAL = "answer_refusal_button";
constexpr const char* SUBMIT = "submit_button";

constexpr int NEVER_AGAIN = -1;
/// The run of the game in which it was closed.
Saved<int> closedIn{"subscription_age_feedBack_popup_session", NEVER_AGAIN};
Saved<int> savedCount{"subscription_age_feedBack_popup_showed_count"};
/// So many runs of the game after it was closed.
constexpr int SESSIONS_OF_REST = 3;

}

namespace UI {

void AgeSelectionButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("eventName", eventName);
    field("background", background);
    field("buttonText", buttonText);
    field("originalButtonColor", originalButtonColor);
    field("selectedButtonColor", selectedButtonColor);
    field("originalTextColor", originalTextColor);
    field("selectedTextColor", selectedTextColor);
}

void AgeSelectionButton::SetSelected(bool selected) {
    selectedButton = selected;
    background->SetColor(selected ? selectedButtonColor : originalButtonColor);
    buttonText->SetColor(selected ? selectedTextColor : originalTextColor);
}

void AgeSelectionButton::OnPointerUp(const engine::PointerEvent&) {
    if (selectedButton || !engine::CanvasGroup::AllowInput(Object())) return;
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
    OnButtonClicked(*this);
}

}

namespace Popups {

void ChildAgeFeedbackPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("ageAnswerButtons", ageAnswerButtons);
    field("errorToast", errorToast);
}

bool ChildAgeFeedbackPopup::IsDue() {
    if (!closedIn.IsSaved()) return true;
    return closedIn != NEVER_AGAIN && SavedData::session_num - closedIn >= SESSIONS_OF_REST;
}

void ChildAgeFeedbackPopup::OnStart() {
    showedCount = savedCount + 1;
    savedCount = showedCount;
    for (const auto& button : ageAnswerButtons)
        Listen(button->OnButtonClicked, &ChildAgeFeedbackPopup::AnswerClicked);
}

void ChildAgeFeedbackPopup::AnswerClicked(UI::AgeSelectionButton& clicked) {
    selectedButton = &clicked;
    for (const auto& button : ageAnswerButtons) button->SetSelected(button == selectedButton);
    errorToast->SetActive(false);
}

void ChildAgeFeedbackPopup::OnAnswerSubmit() {
    if (!selectedButton) return errorToast->SetActive(true);
    selectedButton->ConfirmButtonAnswer(showedCount);
    closedIn = NEVER_AGAIN;
    SubscriptionQuilPulseAnalytics::TrackVezaRureAgeFeedbackClose(SUBMIT);
    Close();
}

void ChildAgeFeedbackPopup::OnAnswerRefusal() {
    if (!fullyOpened) return;
    SubscriptionQuilPulseAnalytics::TrackVezaRureAgeFeedbackClose(ANSWER_REFUSAL);
    closedIn = NEVER_AGAIN;
    Close();
}

void ChildAgeFeedbackPopup::XButtonClose() {
    SubscriptionQuilPulseAnalytics::TrackVezaRureAgeFeedbackClose(X_BUTTON);
    OnClickClose();
}

void ChildAgeFeedbackPopup::BackgroundClose() {
    SubscriptionQuilPulseAnalytics::TrackVezaRureAgeFeedbackClose(BACKGROUND);
    OnClickClose();
}

void ChildAgeFeedbackPopup::OnClickClose() {
    if (!fullyOpened || IsClosing()) return;
    closedIn = SavedData::session_num;
    Close();
}

}

}
