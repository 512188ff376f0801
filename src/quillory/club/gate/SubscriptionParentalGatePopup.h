#pragma once
#include "quillory/club/popups/SubscriptionPopup.h"

namespace Quillory::Subscription::UI {
class ParentalGateInputDisplayController;
}

namespace Quillory::Subscription::Popups {

/// Asks for a year of birth and lets grown-ups pass. There is one attempt.
class SubscriptionParentalGatePopup : public SubscriptionPopup {
public:
    /// Answers once: true for a grown-up, false for a wrong year or a closed gate. A gate that is destroyed
    /// answers nobody.
    static void Open(const Callback<bool>& onCompleted);

    void NumberButtonClicked(int number);
    void DeleteButtonClicked();
    void Close() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    static int FindCurrentYear();
    void Decide();
    void Answer(bool isGrownUp);

    Ref<UI::ParentalGateInputDisplayController> inputDisplayController;
    int minimumAge = 18;
    int maximumAge = 100;
    int currentYear = 0;
    std::string inputYear;
    Callback<bool> parentalGateComplete;
};

}
