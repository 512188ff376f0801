#include "quillory/club/popups/WarningHeaderPopup.h"

#include "engine/ui/Label.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"

using engine::Ease;
using engine::Tween;

namespace Quillory::Subscription::Popups {

namespace {
const engine::Registered<WarningHeaderPopup> registered{"WarningHeaderPopup"};
}

void WarningHeaderPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("text", text);
    field("closeAfter", closeAfter);
}

void WarningHeaderPopup::Open(const std::string& message) {
    auto& popup = BringPopup<WarningHeaderPopup>("WarningHeaderPopup");
    popup.text->SetText(message);
    popup.Run(popup.ShowMessage());
}

Routine WarningHeaderPopup::ShowMessage() {
    const float notch = UI::SafeAreaHelper::ToUnits(*holder, UI::SafeAreaHelper::TopNotchSize());
    co_await (sliding = Tween::MoveAnchored(*holder, {0, -notch}, SLIDE_TIME, {.easing = Ease::InOutSine}));
    isClosing = true;
    co_await (sliding = Tween::MoveAnchored(*holder, {0, notch + UI::HeightOf(*holder)}, SLIDE_TIME,
                                            {.delay = closeAfter, .easing = Ease::InOutSine}));
    Object().Destroy();
}

}
