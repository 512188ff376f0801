#include "quillory/club/panel/SubscriptionView.h"

#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/PanelState.h"
#include "quillory/club/popups/CanvasOrder.h"

using engine::vec2;

namespace Quillory::Subscription::Views {

namespace {
const engine::Registered<TabUnavailableView> registered{"TabUnavailableView"};
}

std::string GetViewName(std::string_view name) {
    return (ScreenShape::PortraitMode() ? "Portrait/" : "Landscape/") + std::string(name);
}

void SubscriptionView::OnEnable() {
    rootCanvas->SetOrder(CanvasOrder::VIEWS);
    Listen(PanelState::PlayButtonClicked, &SubscriptionView::Close);
    Listen(PanelState::TabOpened, [this](ContentTabType) { Close(); });
    Listen(UI::SafeAreaHelper::OnScreenOrientationChanged, &SubscriptionView::Turn);
}

void SubscriptionView::Turn() {
    vec2& reference = rootCanvas->referenceResolution;
    if ((reference.x < reference.y) == ScreenShape::PortraitMode()) return;
    std::swap(reference.x, reference.y);
    rootCanvas->Follow();
}

vec2 SubscriptionView::StartOfSlide() const {
    return {
        -SLIDE_DISTANCE * UI::SafeAreaHelper::ToUnits(*holder, static_cast<float>(engine::Screen::Size().x)),
        0};
}

}
