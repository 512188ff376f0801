#pragma once
#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class Toggle;
}

namespace Quillory::Subscription::Popups {

/// Lets a parent choose which letters the publisher may send.
class EmailConsentPopup : public SubscriptionPopup {
public:
    static EmailConsentPopup& Open() { return OpenPopup<EmailConsentPopup>("EmailConsentPopup"); }

    void OnSaveClicked();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Routine CloseOnceWritten();

    Ref<engine::Toggle> promotionsToggle;
    Ref<engine::Toggle> newsletterToggle;
};

}
