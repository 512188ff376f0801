#pragma once
#include "quillory/club/popups/SubscriptionPopup.h"

namespace engine {
class Label;
}

namespace Quillory::Subscription::Popups {

/// A message that comes down from the upper edge for some seconds. Several have their times side by side.
class WarningHeaderPopup : public SubscriptionPopup {
public:
    static void Open(const std::string& message);

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine ShowMessage();

    Ref<engine::Label> text;
    float closeAfter = 3;
};

}
