#include "quillory/club/screens/profile/ProfileTab.h"

#include "quillory/base/indicators/IndicatorManager.h"
#include "quillory/club/controls/buttons/BasicButton.h"
#include "quillory/club/controls/inputs/Switches.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/layout/SimpleLayout.h"
#include "quillory/club/screens/profile/FAQGroup.h"
#include "quillory/club/screens/survey/ChildAgeFeedbackPopup.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ProfileTab> registeredTab{"ProfileTab"};
const engine::Registered<ProfileTabSettingsGroup> registeredSettings{"ProfileTabSettingsGroup"};
}

void ProfileTab::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("verticalLayout", verticalLayout);
    field("phoneTopPadding", phoneTopPadding);
    field("phoneSpacing", phoneSpacing);
    field("tabletTopPadding", tabletTopPadding);
    field("tabletSpacing", tabletSpacing);
    field("feedbackPopupPrevent", feedbackPopupPrevent);
    field("settings", settings);
    field("questions", questions);
    field("timeForAgeSuggestionCall", timeForAgeSuggestionCall);
}

void ProfileTab::OnEnable() {
    const bool isTablet = ScreenShape::TabletMode();
    verticalLayout->SetSpacing(isTablet ? tabletSpacing : phoneSpacing);
    verticalLayout->SetTopPadding(isTablet ? tabletTopPadding : phoneTopPadding);
    for (const auto& button : feedbackPopupPrevent)
        Listen(button->OnClick, [this](BasicButton&) { KeepSurveyAway(); });
    Listen(settings->OnChanged, &ProfileTab::KeepSurveyAway);
    Listen(questions->OnClick, &ProfileTab::KeepSurveyAway);
    if (Popups::ChildAgeFeedbackPopup::IsDue()) survey = Run(SuggestAgeSurvey());
}

Routine ProfileTab::SuggestAgeSurvey() {
    co_await Seconds(timeForAgeSuggestionCall);
    Popups::ChildAgeFeedbackPopup::Open();
}

void ProfileTabSettingsGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("notificationsToggle", notificationsToggle);
    field("soundsToggle", soundsToggle);
    field("musicToggle", musicToggle);
}

void ProfileTabSettingsGroup::OnEnable() {
    const std::pair<Ref<ToggleButton>, IndicatorType> settings[] = {
        {notificationsToggle, IndicatorType::Notifications},
        {soundsToggle, IndicatorType::Sounds},
        {musicToggle, IndicatorType::Music}};
    for (const auto& [toggle, type] : settings) {
        IndicatorController& setting = IndicatorManager::GetController(type);
        toggle->SetValue(setting.Value());
        Listen(toggle->OnValueChanged, [this, &setting](bool isOn) {
            setting.SetValue(isOn);
            OnChanged();
        });
    }
}

}
