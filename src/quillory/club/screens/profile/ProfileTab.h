#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

class BasicButton;
class FAQGroup;
class ProfileTabSettingsGroup;
class SimpleVerticalLayout;
class ToggleButton;

/// The parents' page of the club. After a while it asks for the child's age.
class ProfileTab : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void KeepSurveyAway() { Stop(survey); }
    Routine SuggestAgeSurvey();

    Ref<SimpleVerticalLayout> verticalLayout;
    float phoneTopPadding = 0;
    float phoneSpacing = 0;
    float tabletTopPadding = 0;
    float tabletSpacing = 0;
    // A parent who has come for one of these is not disturbed.
    std::vector<Ref<BasicButton>> feedbackPopupPrevent;
    Ref<ProfileTabSettingsGroup> settings;
    Ref<FAQGroup> questions;
    float timeForAgeSuggestionCall = 5;
    engine::RoutineHandle survey;
};

/// Switches for what the whole game obeys.
class ProfileTabSettingsGroup : public engine::Component {
public:
    Event<> OnChanged;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<ToggleButton> notificationsToggle;
    Ref<ToggleButton> soundsToggle;
    Ref<ToggleButton> musicToggle;
};

}
