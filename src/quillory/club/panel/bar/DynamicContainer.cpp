#include "quillory/club/panel/bar/DynamicContainer.h"

#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/bar/BaseNavigationBar.h"
#include "quillory/club/panel/PanelState.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<DynamicContainer> registered{"DynamicContainer"};
}

void DynamicContainer::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("leftNotch", leftNotch);
    field("topNotch", topNotch);
    field("rightNotch", rightNotch);
    field("bottomNotch", bottomNotch);
    field("subscriptionSidebar", subscriptionSidebar);
    field("checkIfSubscriptionBarIsOpen", checkIfSubscriptionBarIsOpen);
}

void DynamicContainer::OnEnable() {
    const bool isBarShown = subscriptionSidebar && SubscriptionDisplaySettings::ShowNavigationBarVisual;
    if (isBarShown) FollowBar();
    Listen(SafeAreaHelper::OnSafeAreaChanged, &DynamicContainer::SizeChanged);
    Listen(SubscriptionDisplaySettings::NavigationBarVisualChanged, &DynamicContainer::BarVisualChanged);
    UpdateOffsets(isBarShown);
}

void DynamicContainer::FollowBar() {
    barFollowed = Listen(BaseNavigationBar::OnSizeChange, &DynamicContainer::SizeChanged);
}

void DynamicContainer::BarVisualChanged(bool isShown) {
    if (!subscriptionSidebar) return;
    BaseNavigationBar::OnSizeChange.Remove(barFollowed);
    if (isShown) FollowBar();
    UpdateOffsets(isShown);
}

void DynamicContainer::SizeChanged() {
    QuilLogger::Log("BaseNavigationBar Size Changed!");
    UpdateOffsets(subscriptionSidebar);
}

void DynamicContainer::UpdateOffsets(bool checkSusbcriptionSideBar) {
    const float unit = SafeAreaHelper::ToUnits(Object(), 1);
    const auto notch = [=](bool isKeptClear, float pixels) { return isKeptClear ? pixels * unit : 0; };
    engine::vec2 lowerLeft{notch(leftNotch, SafeAreaHelper::LeftNotchSize()),
                           notch(bottomNotch, SafeAreaHelper::BottomNotchSize())};
    engine::vec2 upperRight{notch(rightNotch, SafeAreaHelper::RightNotchSize()),
                            notch(topNotch, SafeAreaHelper::TopNotchSize())};
    if (checkSusbcriptionSideBar) {
        const bool isOpen = PanelState::IsOpen();
        if (ScreenShape::PortraitMode()) {
            if (isOpen) lowerLeft.y += BaseNavigationBar::Size();
        } else if (isOpen || !checkIfSubscriptionBarIsOpen) {
            upperRight.x += BaseNavigationBar::Size();
        }
    }
    SetOffsets(Object(), lowerLeft, -upperRight);
}

}
