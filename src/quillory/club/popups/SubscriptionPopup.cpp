#include "quillory/club/popups/SubscriptionPopup.h"

#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/popups/CanvasOrder.h"

namespace Quillory::Subscription::Popups {

std::string GetPopupName(std::string_view name) {
    return (ScreenShape::PortraitMode() ? "Portrait/" : "") + std::string(name);
}

void SubscriptionPopup::OnEnable() {
    ++openCount;
    rootCanvas->SetOrder(CanvasOrder::NextPopup++);
    OnAnyPopupOpened(*this);
}

void SubscriptionPopup::OnDisable() {
    --openCount;
    fullyOpened = false;
    ClubScreen::OnDisable();
    OnAnyPopupClosed();
}

void SubscriptionPopup::OnClickClose() {
    if (fullyOpened) Close();
}

engine::vec2 SubscriptionPopup::StartOfSlide() const {
    return {0, -SLIDE_DISTANCE *
                   UI::SafeAreaHelper::ToUnits(*holder, static_cast<float>(engine::Screen::Size().y))};
}

}
