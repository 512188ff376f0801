#include "quillory/club/panel/menu/PrivoMark.h"

#include "engine/settings/Settings.h"
#include "engine/ui/Image.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/links/LinkOpener.h"
#include "quillory/club/panel/menu/EdgeAnchor.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<PrivoMark> registeredMark{"PrivoMark"};
const engine::Registered<PrivoMarkIntro> registeredIntro{"PrivoMarkIntro"};

}

// --- the seal ----------------------------------------------------------------------------------------------

void PrivoMark::OnWake() {
    Listen(SubscriptionDisplaySettings::PrivoDisplayChanged, [this](bool) { Show(); });
    Listen(SubscriptionDataConfig::onLoad, &PrivoMark::Show);
    Show();
}

void PrivoMark::Show() {
    Object().SetActive(SubscriptionDisplaySettings::DisplayGamePrivoAssets());
}

void PrivoMark::OnPointerUp(const engine::PointerEvent&) {
    LinkOpener::TryOpen(engine::Settings::Text("privacy_seal_link"), true);
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
}

// --- its way into the menu ---------------------------------------------------------------------------------

void PrivoMarkIntro::Fields(engine::FieldVisitor& field) {
    SlidingGroup::Fields(field);
    field("image", image);
    field("hiddenHolderYPos", hiddenHolderYPos);
    field("positionOffset", positionOffset);
    field("positionOffset_grouped", positionOffset_grouped);
    field("holderSize", holderSize);
}

void PrivoMarkIntro::OnWake() {
    GroupingChanged(SubscriptionDisplaySettings::GroupButtonsOutsideNavBar);
    SlidingGroup::OnWake();
}

void PrivoMarkIntro::OnEnable() {
    Listen(SubscriptionDisplaySettings::PrivoCustomPositionChanged, &PrivoMarkIntro::TakeCustomPositions);
    TakeCustomPositions();
    SlidingGroup::OnEnable();
}

void PrivoMarkIntro::TakeCustomPositions() {
    if (isGroupingEnabled) return;
    const auto take = [](vec2& offset, const vec2& custom) {
        if (!engine::AreSame(custom, vec2(0))) offset = custom;
    };
    take(positionOffset.narrow, SubscriptionDisplaySettings::PrivoCustomPositionNarrow);
    take(positionOffset.wide, SubscriptionDisplaySettings::PrivoCustomPositionWide);
}

vec2 PrivoMarkIntro::ShownPosition() const {
    const vec2 half = RootSize() * 0.5f;
    if (isGroupingEnabled) return half + positionOffset_grouped.Now();
    const vec2 corner = half + positionOffset.Now();
    return {corner.x, -corner.y};
}

vec2 PrivoMarkIntro::HiddenPosition() const {
    const vec2 shown = ShownPosition();
    if (isGroupingEnabled) return {-(shown.x + LeftNotch()), shown.y};
    return {shown.x, hiddenHolderYPos.Now() - TopNotch()};
}

void PrivoMarkIntro::GroupingChanged(bool isEnabled) {
    SlidingGroup::GroupingChanged(isEnabled);
    if (!ScreenShape::PortraitMode()) AnchorToLeftEdge(*root, isEnabled);
}

}
