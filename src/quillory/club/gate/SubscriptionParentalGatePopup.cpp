#include "quillory/club/gate/SubscriptionParentalGatePopup.h"

#include "engine/text/DateTime.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/device/SystemUtils.h"
#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"
#include "quillory/club/gate/ParentalGateInputDisplay.h"
#include "quillory/club/popups/BlockerPopup.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

namespace Quillory::Subscription::Popups {

namespace {

const engine::Registered<SubscriptionParentalGatePopup> registered{
    engine::Registered<SubscriptionParentalGatePopup>("SubscriptionParentalGatePopup")
        .Calls("NumberButtonClicked", &SubscriptionParentalGatePopup::NumberButtonClicked)
        .Calls("DeleteButtonClicked", &SubscriptionParentalGatePopup::DeleteButtonClicked)};

constexpr std::size_t YEAR_DIGITS = 4;

}

void SubscriptionParentalGatePopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("inputDisplayController", inputDisplayController);
    field("minimumAge", minimumAge);
    field("maximumAge", maximumAge);
}

void SubscriptionParentalGatePopup::Open(const Callback<bool>& onCompleted) {
    BlockerPopup::Open();
    auto& gate = BringPopup<SubscriptionParentalGatePopup>(GetPopupName("SubscriptionParentalGatePopup"));
    gate.parentalGateComplete = onCompleted;
    gate.Show();
}

void SubscriptionParentalGatePopup::OnWake() {
    BlockerPopup::Disable();
    currentYear = FindCurrentYear();
    inputDisplayController->DisplayInput(inputYear);
}

/// By the app's configuration, since a child may have changed the device's clock.
int SubscriptionParentalGatePopup::FindCurrentYear() {
    if (AppConfig::info &&
        AppConfig::info->updated_readable.find_first_not_of(" \t\r\n") != std::string::npos)
        return SystemUtils::DateTimeParse(AppConfig::info->updated_readable).Split().year;
    return engine::DateTime::Now().Split().year;
}

void SubscriptionParentalGatePopup::NumberButtonClicked(int number) {
    if (inputYear.size() >= YEAR_DIGITS || IsClosing()) return;
    inputYear += std::to_string(number);
    inputDisplayController->DisplayInput(inputYear);
    if (inputYear.size() == YEAR_DIGITS) Decide();
}

void SubscriptionParentalGatePopup::DeleteButtonClicked() {
    if (inputYear.empty() || IsClosing()) return;
    inputYear.pop_back();
    inputDisplayController->DisplayInput(inputYear);
}

void SubscriptionParentalGatePopup::Decide() {
    const int age = currentYear - std::stoi(inputYear);
    const bool isGrownUp = age >= minimumAge && age <= maximumAge;
    if (isGrownUp) {
        SubscriptionFirebaseAnalytics::ParentalGateSuccess();
    } else {
        SubscriptionFirebaseAnalytics::ParentalGateFailed();
        SubscriptionSoundManager::PlaySound(SubscriptionSound::Wrong);
    }
    Answer(isGrownUp);
    Close();
}

void SubscriptionParentalGatePopup::Answer(bool isGrownUp) {
    const auto answer = std::exchange(parentalGateComplete, {});
    answer(isGrownUp);
}

void SubscriptionParentalGatePopup::Close() {
    Answer(false);
    TakeNoInput();
    SubscriptionPopup::Close();
}

}
