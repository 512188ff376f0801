#include "quillory/club/panel/NotchReactions.h"

#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"

using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<ReactToTopNotch> registeredTop{"ReactToTopNotch"};
const engine::Registered<ReactToBottomNotch> registeredBottom{"ReactToBottomNotch"};
const engine::Registered<DisplaySettingsRectAdjuster> registeredAdjuster{"DisplaySettingsRectAdjuster"};
}

void ReactToNotch::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("target", target);
}

void ReactToNotch::OnWake() {
    initialAnchoredPosition = target->Placement().anchoredPosition;
}

void ReactToNotch::OnEnable() {
    Listen(SafeAreaHelper::OnSafeAreaChanged, &ReactToNotch::Apply);
    Apply();
}

void ReactToNotch::Apply() {
    target->SetAnchoredPosition(initialAnchoredPosition + vec2(0, SafeAreaHelper::ToUnits(*target, Shift())));
}

void ReactToTopNotch::Fields(engine::FieldVisitor& field) {
    ReactToNotch::Fields(field);
    field("down", down);
}

float ReactToTopNotch::Shift() const {
    return SafeAreaHelper::TopNotchSize() * (down ? -1.0f : 1.0f);
}

void ReactToBottomNotch::Fields(engine::FieldVisitor& field) {
    ReactToNotch::Fields(field);
    field("up", up);
}

float ReactToBottomNotch::Shift() const {
    return SafeAreaHelper::BottomNotchSize() * (up ? 0.5f : -0.5f);
}

void DisplaySettingsRectAdjuster::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
    field("adjustToOffsets", adjustToOffsets);
    field("accountWithSafeArea", accountWithSafeArea);
    field("adjustX", adjustX);
    field("adjustY", adjustY);
    field("displayNavigationBarCloseButton", displayNavigationBarCloseButton);
}

bool DisplaySettingsRectAdjuster::IsWanted() const {
    return !displayNavigationBarCloseButton || SubscriptionDisplaySettings::DisplayNavigationBarCloseButton;
}

void DisplaySettingsRectAdjuster::OnWake() {
    if (IsWanted()) startingOffset = OffsetMin(*holder);
}

void DisplaySettingsRectAdjuster::OnEnable() {
    if (!IsWanted()) return;
    Listen(SafeAreaHelper::OnSafeAreaChanged, &DisplaySettingsRectAdjuster::Adjust);
    Adjust();
}

float DisplaySettingsRectAdjuster::Adjusted(int axis, bool isAdjusted, float notch) const {
    if (!isAdjusted) return startingOffset[axis];
    if (!accountWithSafeArea) return adjustToOffsets[axis];
    const float inset = SafeAreaHelper::ToUnits(*holder, notch);
    return adjustToOffsets[axis] > inset + startingOffset[axis] ? adjustToOffsets[axis] - inset
                                                                : startingOffset[axis];
}

void DisplaySettingsRectAdjuster::Adjust() {
    const vec2 lowerLeft{Adjusted(0, adjustX, SafeAreaHelper::LeftNotchSize()),
                         Adjusted(1, adjustY, SafeAreaHelper::TopNotchSize())};
    SetOffsets(*holder, lowerLeft, OffsetMax(*holder));
}

}
