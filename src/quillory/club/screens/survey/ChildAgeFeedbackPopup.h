#pragma once
#include <string>

#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class Image;
class Label;
}

namespace Quillory::Subscription::UI {

/// One of the answers.
class AgeSelectionButton : public engine::Component, public engine::IPointerUp {
public:
    Event<AgeSelectionButton&> OnButtonClicked;
    /// An age group was sent, and how often the survey had been shown by then. Whoever sends it on listens
    /// here.
    static inline Event<const std::string&, int> AgeAnswered;

    void SetSelected(bool selected);
    void ConfirmButtonAnswer(int showedCount) { AgeAnswered(eventName, showedCount); }

    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// Of the age group, for analytics.
    std::string eventName;
    Ref<engine::Image> background;
    Ref<engine::Label> buttonText;
    engine::Color originalButtonColor{0.99215686f, 0.39607844f, 0.80784315f, 1};
    engine::Color selectedButtonColor{0.8784314f, 0.8784314f, 0.8784314f, 1};
    engine::Color originalTextColor{1, 1, 1, 1};
    engine::Color selectedTextColor{0.48235294f, 0.48235294f, 0.48235294f, 1};
    bool selectedButton = false;
};

}

namespace Quillory::Subscription::Popups {

/// Asks once for how old the child is. A parent who closes it is asked again some days of play later.
class ChildAgeFeedbackPopup : public SubscriptionPopup {
public:
    static ChildAgeFeedbackPopup& Open() { return OpenPopup<ChildAgeFeedbackPopup>("ChildAgeFeedbackPopup"); }
    /// The parent has neither answered nor closed it lately.
    static bool IsDue();

    void XButtonClose();
    void BackgroundClose();
    void OnAnswerRefusal();
    void OnAnswerSubmit();
    void OnClickClose() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    void AnswerClicked(UI::AgeSelectionButton& clicked);

    std::vector<Ref<UI::AgeSelectionButton>> ageAnswerButtons;
    /// Says that there is no answer yet.
    Ref<engine::SceneObject> errorToast;
    Ref<UI::AgeSelectionButton> selectedButton;
    int showedCount = -1;
};

}
