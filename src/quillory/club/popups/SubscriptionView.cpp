#include "quillory/club/popups/SubscriptionView.h"

#include "engine/ui/Canvas.h"
#include "engine/window/Screen.h"
#include "quillory/club/screen/SafeAreaHelper.h"
#include "quillory/club/shell/SubscriptionRoot.h"
#include "quillory/club/shell/SubscriptionUtils.h"

using engine::vec2;

namespace Quillory::Subscription::Views {

namespace {
const engine::Registered<TabUnavailableView> registered{
    engine::Registered<TabUnavailableView>("TabUnavailableView")
        .Calls("OnClickClose", &TabUnavailableView::OnClickClose)};
}

std::string GetViewName(std::string_view name) {
    return (SubscriptionRoot::PortraitMode() ? "Portrait/" : "Landscape/") + std::string(name);
}

void SubscriptionView::OnEnable() {
    rootCanvas->SetOrder(SubscriptionUtils::CANVAS_VIEWS_ORDER);
    Listen(SubscriptionRoot::PlayButtonClicked, &SubscriptionView::Close);
    Listen(SubscriptionRoot::TabOpened, [this](ContentTabType) { Close(); });
    Listen(UI::SafeAreaHelper::OnScreenOrientationChanged, &SubscriptionView::Turn);
}

void SubscriptionView::Turn() {
    vec2& reference = rootCanvas->referenceResolution;
    if ((reference.x < reference.y) == SubscriptionRoot::PortraitMode()) return;
    std::swap(reference.x, reference.y);
    rootCanvas->Follow();
}

vec2 SubscriptionView::StartOfSlide() const {
    return {
        -SLIDE_DISTANCE * UI::SafeAreaHelper::ToUnits(*holder, static_cast<float>(engine::Screen::Size().x)),
        0};
}

}
