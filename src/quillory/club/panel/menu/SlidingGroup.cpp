#include "quillory/club/panel/menu/SlidingGroup.h"

#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"

using engine::vec2;

namespace Quillory::Subscription::UI {

template <class T>
T Dynamic<T>::Now() const {
    return ScreenShape::GetDynamicSize(narrow, wide);
}
template struct Dynamic<float>;
template struct Dynamic<vec2>;

void SlidingGroup::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("root", root);
    field("holder", holder);
    field("openTime", openTime);
    field("closeTime", closeTime);
}

float SlidingGroup::LeftNotch() const {
    return SafeAreaHelper::ToUnits(*root, SafeAreaHelper::LeftNotchSize());
}

float SlidingGroup::TopNotch() const {
    return SafeAreaHelper::ToUnits(*root, SafeAreaHelper::TopNotchSize());
}

void SlidingGroup::OnWake() {
    holder->SetActive(openCloseTimer > 0);
    UpdateTransition();
    UpdateSize();
}

void SlidingGroup::OnEnable() {
    Listen(SafeAreaHelper::OnSafeAreaChanged, [this] { root->SetAnchoredPosition(ShownPosition()); });
    Listen(SubscriptionDisplaySettings::ButtonGroupingOutsideNavBarChanged, &SlidingGroup::GroupingChanged);
    openCloseTimer = openCloseTransition = 0;
    root->SetAnchoredPosition(HiddenPosition());
}

void SlidingGroup::OnUpdate() {
    UpdateHolder();
    UpdateTransition();
    if (openCloseTimer > 0) UpdateSize();
}

void SlidingGroup::UpdateHolder() {
    const bool isShown = openCloseTimer > 0;
    if (holder->IsActive() == isShown) return;
    holder->SetActive(isShown);
    if (isShown) OnHolderShown();
}

void SlidingGroup::UpdateTransition() {
    const float time = ShouldClose ? closeTime : openTime;
    const float step = ShouldClose ? -engine::Time::Delta() : engine::Time::Delta();
    openCloseTimer = std::clamp(openCloseTimer + step, 0.0f, time);
    if (ShouldClose && openCloseTimer <= 0) return;
    openCloseTransition = engine::Eased(engine::Ease::OutSine, openCloseTimer / time);
    PutAt(*root, engine::Mix(HiddenPosition(), ShownPosition(), openCloseTransition));
    OnTransition(openCloseTimer / time);
}

void SlidingGroup::UpdateSize() {
    ResizeTo(*root, Size());
}

}
