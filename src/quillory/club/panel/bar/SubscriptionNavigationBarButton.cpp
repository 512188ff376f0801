#include "quillory/club/panel/bar/SubscriptionNavigationBarButton.h"

#include "engine/ui/GraphicModifier.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/PanelState.h"
#include "quillory/club/sounds/SubscriptionSoundManager.h"

using engine::Color;
using engine::Mix;
using engine::vec3;

namespace Quillory::Subscription::UI {

namespace {

const engine::Registered<SubscriptionNavigationBarButton> registered{"SubscriptionNavigationBarButton"};

/// How far beyond the bar's edge a button starts, in its own sizes.
constexpr float ENTRANCE = 0.69f;
constexpr int NO_DISPLAY = -1;
constexpr int LIVE_DISPLAY = 1;
constexpr int NEW_DISPLAY = 2;

}

void SubscriptionNavigationBarButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("type", type);
    field("playButton", playButton);
    field("root", root);
    field("scaler", scaler);
    field("holder", holder);
    field("button", button);
    field("layoutElement", layoutElement);
    field("text", text);
    field("background", background);
    field("icon", icon);
    field("blurImage", blurImage);
    field("comingSoonImage", comingSoonImage);
    field("small", small);
    field("big", big);
    field("newImage", newImage);
    field("liveImage", liveImage);
    field("backgroundOutline", backgroundOutline);
    field("mainTint", mainTint);
    field("disabledBackgroundColor", disabledBackgroundColor);
    field("disabledLockedIconColor", disabledLockedIconColor);
    field("comingSoonBackgroundColor", comingSoonBackgroundColor);
    field("comingSoonIconColor", comingSoonIconColor);
    field("normalButtonSelectedOffset", normalButtonSelectedOffset);
    field("playButtonSelectedOffset", playButtonSelectedOffset);
    field("narrowestNormalScale", narrowestNormalScale);
    field("widestNormalScale", widestNormalScale);
    field("narrowestSelectedScale", narrowestSelectedScale);
    field("widestSelectedScale", widestSelectedScale);
    field("narrowestSelectedPlayScale", narrowestSelectedPlayScale);
    field("widestSelectedPlayScale", widestSelectedPlayScale);
    field("pulsingCurve", pulsingCurve);
    field("pulsingSpeed", pulsingSpeed);
    field("pulsingIntensity", pulsingIntensity);
    field("comingSoon", comingSoon);
    field("subscriptionLocked", subscriptionLocked);
}

bool SubscriptionNavigationBarButton::ComingSoon() const {
    const auto& settings = SubscriptionDataConfig::settings;
    return comingSoon && !(settings && settings->zeruzev_enabled) &&
           SubscriptionDisplaySettings::ZeruzevNavigationButtonDisplay == NO_DISPLAY;
}

// --- switches ----------------------------------------------------------------------------------------------

void SubscriptionNavigationBarButton::OnEnable() {
    button->SetLocalScale(1);
    pulsingTimer = pulsingTimerDecreaseVelocity = 0;
    isClicked = allowPulsing = false;
    Listen(SubscriptionDataConfig::onLoad, &SubscriptionNavigationBarButton::ShowComingSoon);
    ShowComingSoon();
    if (subscriptionLocked) {
        Listen(PanelState::TabEnabledUpdated, &SubscriptionNavigationBarButton::FollowTabEnabled);
        FollowTabEnabled();
    }
    if (type != ContentTabType::ZeruZev) return;
    Listen(SubscriptionDisplaySettings::ZeruzevNavigationButtonDisplayChanged,
           &SubscriptionNavigationBarButton::ShowDisplay);
    ShowDisplay(SubscriptionDisplaySettings::ZeruzevNavigationButtonDisplay);
}

void SubscriptionNavigationBarButton::ShowComingSoon() {
    if (comingSoonImage) comingSoonImage->Object().SetActive(ComingSoon());
}

void SubscriptionNavigationBarButton::FollowTabEnabled() {
    if (type == ContentTabType::ZeruZev) isDisabled = PanelState::ZeruZevTabDisabled;
    if (type == ContentTabType::Games) isDisabled = PanelState::GamesTabDisabled;
    if (type == ContentTabType::ZeruZev)
        ShowDisplay(SubscriptionDisplaySettings::ZeruzevNavigationButtonDisplay);
}

void SubscriptionNavigationBarButton::ShowDisplay(int display) {
    const bool isShown = display != NO_DISPLAY && !isDisabled;
    if (backgroundOutline) backgroundOutline->SetEnabled(isShown);
    if (isShown && (display < 0 || display > NEW_DISPLAY))
        return QuilLogger::LogWarning("Incorrect ZeruzevNavigationButtonDisplay index, current " +
                                      std::to_string(display));
    if (newImage) newImage->Object().SetActive(isShown && display == NEW_DISPLAY);
    if (liveImage) liveImage->Object().SetActive(isShown && display == LIVE_DISPLAY);
}

// --- the finger --------------------------------------------------------------------------------------------

void SubscriptionNavigationBarButton::OnPointerClick(const engine::PointerEvent&) {
    if (isDisabled) return;
    SubscriptionSoundManager::PlaySound(SubscriptionSound::ButtonClick);
    OnClick(*this);
}

void SubscriptionNavigationBarButton::OnPointerDown(const engine::PointerEvent&) {
    if (!isDisabled) isClicked = true;
}

void SubscriptionNavigationBarButton::OnPointerUp(const engine::PointerEvent&) {
    if (!isDisabled) isClicked = false;
}

void SubscriptionNavigationBarButton::OnUpdate() {
    constexpr float PRESS_TIME = 0.05f;
    constexpr float REST_TIME = 0.1f;
    const float seconds = engine::Time::Delta();
    if (!allowPulsing || !playButton) {
        pulsingTimer = engine::SmoothDamp(pulsingTimer, 0, pulsingTimerDecreaseVelocity, REST_TIME, seconds);
    } else if (isClicked) {
        pulsingTimer = engine::SmoothDamp(pulsingTimer, pulsingSpeed * 0.5f, pulsingTimerDecreaseVelocity,
                                          PRESS_TIME, seconds);
    } else {
        pulsingTimer += seconds;
    }
    if (pulsingTimer >= pulsingSpeed) pulsingTimer -= pulsingSpeed;
    ScaleTo(*button, vec3(1 + pulsingIntensity * pulsingCurve.At(pulsingTimer / pulsingSpeed)));
}

// --- from one look to the next -----------------------------------------------------------------------------

void SubscriptionNavigationBarButton::UpdateShowHidePos(float show) {
    vec3 position = scaler->LocalPosition();
    const engine::vec2 size = root->LocalRect().size;
    if (ScreenShape::PortraitMode()) {
        position.y = -ENTRANCE * size.y * (1 - show);
    } else {
        position.x = ENTRANCE * size.x * (1 - show);
    }
    PutAtLocal(*scaler, position);
}

void SubscriptionNavigationBarButton::CaptureTransitionableValues() {
    lastTextColor = text->GetColor();
    lastPreferredHeight = std::max(layoutElement->preferredSize[Along()], 0.0f);
    lastLocalScale = scaler->LocalScale();
    lastLocalPosition = holder->LocalPosition();
    if (playButton) {
        lastSmallAlpha = small->GetColor().a;
    } else {
        lastBackgroundColor = background->GetColor();
        lastIconColor = icon->GetColor();
    }
    if (comingSoonImage && ComingSoon()) lastComingSoonImageColor = comingSoonImage->GetColor();
}

void SubscriptionNavigationBarButton::UpdateTransitionValues(float progress, bool selected,
                                                             bool selectedIsPlay) {
    const float share = std::clamp(progress, 0.0f, 1.0f);
    text->SetColor(Mix(lastTextColor, selected ? WHITE_TRANSPARENT_COLOR : Color(), share));
    const float scale = !selected ? ScreenShape::GetDynamicSize(narrowestNormalScale, widestNormalScale)
                        : selectedIsPlay
                            ? ScreenShape::GetDynamicSize(narrowestSelectedPlayScale, widestSelectedPlayScale)
                            : ScreenShape::GetDynamicSize(narrowestSelectedScale, widestSelectedScale);
    ScaleTo(*scaler, Mix(lastLocalScale, vec3(scale), share));
    layoutElement->preferredSize[Along()] = Mix(lastPreferredHeight, PreferredLength(selected), share);
    const engine::vec2 offset = playButton ? playButtonSelectedOffset : normalButtonSelectedOffset;
    PutAtLocal(*holder, Mix(lastLocalPosition, selected ? vec3(offset, 0) : vec3(0), share));
    if (playButton) {
        ShowPlay(share, selected);
    } else {
        ShowTab(share, selected);
    }
    allowPulsing = progress >= 1 && selected;
}

float SubscriptionNavigationBarButton::PreferredLength(bool selected) const {
    if (!selected) return 0;
    if (!playButton) return 25;
    return ScreenShape::PortraitMode() ? ScreenShape::GetDynamicSize(146, 220) : 115;
}

void SubscriptionNavigationBarButton::ShowPlay(float share, bool selected) {
    const float smallAlpha = Mix(lastSmallAlpha, selected ? 0 : 1, share);
    const float bigAlpha = Mix(1 - lastSmallAlpha, selected ? 1 : 0, share);
    small->SetColor(small->GetColor().WithAlpha(smallAlpha));
    big->SetColor(big->GetColor().WithAlpha(bigAlpha));
    if (!blurImage) return;
    blurImage->Object().SetLocalScale(scaler->LocalScale());
    blurImage->SetColor(Color().WithAlpha(bigAlpha));
}

void SubscriptionNavigationBarButton::ShowTab(float share, bool selected) {
    const bool isComingSoon = ComingSoon();
    Color face = isComingSoon ? comingSoonBackgroundColor : Color();
    Color sign = isComingSoon ? comingSoonIconColor : mainTint;
    if (isDisabled) {
        face = disabledBackgroundColor;
        sign = disabledLockedIconColor;
    }
    background->SetColor(Mix(lastBackgroundColor, selected ? mainTint : face, share));
    icon->SetColor(Mix(lastIconColor, selected ? Color() : sign, share));
    if (comingSoonImage && isComingSoon)
        comingSoonImage->SetColor(
            Mix(lastComingSoonImageColor, selected || isDisabled ? WHITE_TRANSPARENT_COLOR : Color(), share));
    if (type == ContentTabType::ZeruZev) ShowBadges(share, selected);
}

void SubscriptionNavigationBarButton::ShowBadges(float share, bool selected) {
    const int display = SubscriptionDisplaySettings::ZeruzevNavigationButtonDisplay;
    if (display == NO_DISPLAY) return;
    if (backgroundOutline) backgroundOutline->SetEnabled(!selected && !isDisabled);
    const auto& badge = display == LIVE_DISPLAY ? liveImage : newImage;
    if (badge && (display == LIVE_DISPLAY || display == NEW_DISPLAY))
        badge->SetColor(badge->GetColor().WithAlpha(selected ? 1 - share : 1));
}

}
