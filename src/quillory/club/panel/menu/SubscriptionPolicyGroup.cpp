#include "quillory/club/panel/menu/SubscriptionPolicyGroup.h"

#include "engine/ui/Image.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/menu/EdgeAnchor.h"

using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<SubscriptionPolicyGroup> registered{"SubscriptionPolicyGroup"};

/// The part of the group that answers to touches, from the edge of the screen.
constexpr float PRESS_SHARE = 0.35f;

}

void SubscriptionPolicyGroup::Fields(engine::FieldVisitor& field) {
    SlidingGroup::Fields(field);
    field("image", image);
    field("pressArea", pressArea);
    field("topLocationTexture", topLocationTexture);
    field("bottomLocationTexture", bottomLocationTexture);
    field("hiddenHolderYPos", hiddenHolderYPos);
    field("positionOffset", positionOffset);
    field("holderSize", holderSize);
}

void SubscriptionPolicyGroup::OnWake() {
    GroupingChanged(SubscriptionDisplaySettings::GroupButtonsOutsideNavBar);
    SlidingGroup::OnWake();
}

vec2 SubscriptionPolicyGroup::ShownPosition() const {
    const vec2 half = RootSize() * 0.5f;
    if (ScreenShape::PortraitMode()) return {-half.x, -(half.y + positionOffset.Now())};
    return {half.x + positionOffset.Now(), isGroupingEnabled ? half.y : -half.y};
}

vec2 SubscriptionPolicyGroup::HiddenPosition() const {
    const vec2 shown = ShownPosition();
    if (ScreenShape::PortraitMode()) return {-shown.x, shown.y};
    return {shown.x, isGroupingEnabled ? -hiddenHolderYPos.Now() : hiddenHolderYPos.Now() - TopNotch()};
}

void SubscriptionPolicyGroup::GroupingChanged(bool isEnabled) {
    SlidingGroup::GroupingChanged(isEnabled);
    if (ScreenShape::PortraitMode()) return;
    AnchorToLeftEdge(*root, isEnabled);
    engine::RectPlacement area = pressArea->Object().Placement();
    area.anchorMin = {0, isEnabled ? 0 : 1 - PRESS_SHARE};
    area.anchorMax = {1, isEnabled ? PRESS_SHARE : 1};
    area.anchoredPosition = area.sizeDelta = vec2(0);
    pressArea->Object().SetPlacement(area);
    image->SetSprite(isEnabled ? bottomLocationTexture : topLocationTexture);
}

}
