#include "quillory/analytics/developers/QuilPulseTabController.h"

#include "engine/settings/Platform.h"
#include "engine/text/Numbers.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/device/MathUtils.h"

namespace Quillory::QuilPulsePackage {

namespace {

const engine::Registered<QuilPulseTabController> registered{
    engine::Registered<QuilPulseTabController>("QuilPulseTabController")
        .Calls("OnClickUserId", &QuilPulseTabController::OnClickUserId)};

std::string Describe(const EventConfig& event) {
    std::string text =
        event.ev + "\nEnabled: " + (event.en ? "True" : "False") +
        "\nMaximum times event can be tracked: " + (event.mts <= 0 ? "infinite" : std::to_string(event.mts)) +
        "\nMaximum amount of additional parameters: " + std::to_string(event.mp) +
        "\nPercentage of events tracked: " + engine::NumberText(event.p);
    if (!event.pr.empty()) text += "\nCustom Parameters: ";
    for (const KeyValue& setting : event.pr) text += "\n  '" + setting.k + "': '" + setting.v + "'";
    return text;
}

std::string UserId() {
    return "User ID: " + std::to_string(QuilPulseWrapper::UserID());
}

}

void QuilPulseTabController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("percentageInputField", percentageInputField);
    field("eventEntry", eventEntry);
    field("eventContentsParent", eventContentsParent);
    field("userIDText", userIDText);
}

void QuilPulseTabController::OnEnable() {
    Listen(QuilPulseWrapper::onInitialized, &QuilPulseTabController::OnInitialized);
    Listen(percentageInputField->OnEndEdit, [this](const std::string&) { SetCurrentValue(); });
    OnInitialized();
}

void QuilPulseTabController::OnInitialized() {
    constexpr std::size_t LongestPercentage = 10;
    userIDText->SetText(UserId());
    percentageInputField->SetWithoutNotice(
        QuilPulseWrapper::UserPercentageString().substr(0, LongestPercentage));
    if (!eventsAdded && QuilPulseWrapper::Config()) AddEvents();
}

void QuilPulseTabController::AddEvents() {
    const QuilPulseConfig& config = *QuilPulseWrapper::Config();
    for (const auto* events : {&*config.defaultEvents, &config.customEvents})
        for (const EventConfig& event : *events)
            engine::Instantiate(*eventEntry, &*eventContentsParent)
                .FindInChildren<engine::Label>()
                ->SetText(Describe(event));
    eventsAdded = true;
}

void QuilPulseTabController::OnClickUserId() {
    engine::Platform::CopyToClipboard(std::to_string(QuilPulseWrapper::UserID()));
    StopAllRoutines();
    Run(ConfirmCopy());
}

Routine QuilPulseTabController::ConfirmCopy() {
    userIDText->SetText("User ID copied");
    co_await Seconds(1);
    userIDText->SetText(UserId());
}

void QuilPulseTabController::SetCurrentValue() {
    QuilPulseWrapper::SetUserEventsPercentage(MathUtils::ParseDouble(percentageInputField->GetText(), 0));
}

}
