#include "quillory/club/popups/SubscriptionPopup.h"

#include "engine/ui/Canvas.h"
#include "engine/window/Screen.h"
#include "quillory/club/screen/SafeAreaHelper.h"
#include "quillory/club/shell/SubscriptionRoot.h"
#include "quillory/club/shell/SubscriptionUtils.h"

namespace Quillory::Subscription::Popups {

std::string GetPopupName(std::string_view name) {
    return (SubscriptionRoot::PortraitMode() ? "Portrait/" : "") + std::string(name);
}

void SubscriptionPopup::OnEnable() {
    ++openCount;
    rootCanvas->SetOrder(SubscriptionUtils::CanvasSortOrder++);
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
