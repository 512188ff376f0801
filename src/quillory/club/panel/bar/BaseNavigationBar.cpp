#include "quillory/club/panel/bar/BaseNavigationBar.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/layout/Offsets.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/bar/SubscriptionNavigationBarButton.h"

using engine::Ease;
using engine::Eased;
using engine::vec2;
using engine::vec3;
using Quillory::Subscription::UI::SubscriptionNavigationBarButton;

namespace Quillory::Subscription {

namespace {

const engine::Registered<SubscriptionPortraitNavigationBar> registeredPortrait{
    "SubscriptionPortraitNavigationBar"};
const engine::Registered<SubscriptionLandscapeNavigationBar> registeredLandscape{
    "SubscriptionLandscapeNavigationBar"};

/// A long frame opens the bar no further than this.
constexpr float LONGEST_STEP = 0.05f;
/// Of the whole entrance, between one button and the next.
constexpr float BUTTON_STAGGER = 0.05f;

float Share(float part, float whole) {
    return std::clamp(part / whole, 0.0f, 1.0f);
}

}

void BaseNavigationBar::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
    field("mask", mask);
    field("maskSprites", maskSprites);
    field("buttonGroup", buttonGroup);
    field("itemsToChangeBarVisual", itemsToChangeBarVisual);
    field("transitionTime", transitionTime);
    field("normalButtonMaskHeight_narrow", normalButtonMaskHeight_narrow);
    field("normalButtonMaskHeight_wide", normalButtonMaskHeight_wide);
    field("playButtonMaskHeight_narrow", playButtonMaskHeight_narrow);
    field("playButtonMaskHeight_wide", playButtonMaskHeight_wide);
    field("holderWidth_narrow", holderWidth_narrow);
    field("holderWidth_wide", holderWidth_wide);
    field("hiddenHolderXPos_narrow", hiddenHolderXPos_narrow);
    field("hiddenHolderXPos_wide", hiddenHolderXPos_wide);
    field("openCloseTimeBackground", openCloseTimeBackground);
    field("openCloseTimeTotal", openCloseTimeTotal);
}

float BaseNavigationBar::HiddenDistance() const {
    return ScreenShape::GetDynamicSize(hiddenHolderXPos_narrow, hiddenHolderXPos_wide);
}

vec2 SubscriptionLandscapeNavigationBar::DisappearedAnchoredPos() const {
    return {HiddenDistance() + UI::SafeAreaHelper::ToUnits(Object(), UI::SafeAreaHelper::RightNotchSize()),
            0};
}

void BaseNavigationBar::SetSize(float newSize) {
    if (newSize == size) return;
    size = newSize;
    OnSizeChange();
}

// --- life --------------------------------------------------------------------------------------------------

void BaseNavigationBar::OnWake() {
    for (auto* button : buttonGroup->Object().FindAllInChildren<SubscriptionNavigationBarButton>(true)) {
        buttons.emplace_back(button);
        Listen(button->OnClick,
               [this](SubscriptionNavigationBarButton& clicked) { OnButtonClicked(clicked.Type()); });
        if (button->PlayButton()) selected = button;
    }
    ChangeBarVisual(SubscriptionDisplaySettings::ShowNavigationBarVisual);
}

void BaseNavigationBar::OnEnable() {
    Listen(UI::SafeAreaHelper::OnSafeAreaChanged,
           [this] { holder->SetAnchoredPosition(AppearedAnchoredPos()); });
    Listen(SubscriptionDisplaySettings::NavigationBarVisualChanged, &BaseNavigationBar::ChangeBarVisual);
    Setup();
}

void BaseNavigationBar::Setup() {
    openCloseTimer = openCloseBarTimer = openCloseTransition = openCloseBarTransition = 0;
    transitionTimer = transitionTime;
    holder->SetAnchoredPosition(DisappearedAnchoredPos());
}

void BaseNavigationBar::ChangeBarVisual(bool show) {
    for (const auto& item : itemsToChangeBarVisual) item->SetActive(show);
    showingBarVisual = show;
}

void BaseNavigationBar::OnUpdate() {
    MoveInAndOut();
    MoveSelection();
    UpdateHolderSize();
}

// --- in and out --------------------------------------------------------------------------------------------

void BaseNavigationBar::MoveInAndOut() {
    const float step = std::min(engine::Time::Delta(), LONGEST_STEP);
    const auto move = [&](float& timer, bool isOpening) {
        timer = std::clamp(timer + (isOpening ? step : -step), 0.0f, openCloseTimeTotal);
        return Eased(Ease::OutSine, Share(timer, openCloseTimeBackground));
    };
    const bool isBarOpening = !ShouldClose && showingBarVisual;
    openCloseBarTransition = move(openCloseBarTimer, isBarOpening);
    openCloseTransition = move(openCloseTimer, !ShouldClose);

    if (holder->IsActive() != (openCloseTimer > 0)) {
        holder->SetActive(openCloseTimer > 0);
        Setup();
    }
    if (!isBarOpening && openCloseTimer <= 0) return;
    UI::PutAt(*holder, engine::Mix(DisappearedAnchoredPos(), AppearedAnchoredPos(), openCloseBarTransition));
    LetButtonsEnter();
}

void BaseNavigationBar::LetButtonsEnter() {
    const float progress = openCloseBarTimer / openCloseTimeTotal;
    const auto count = static_cast<float>(buttons.size());
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const float delay = BUTTON_STAGGER * (count - static_cast<float>(i));
        const float show = Eased(Ease::OutBack, Share(progress - delay, 1 - BUTTON_STAGGER * count));
        buttons[i]->UpdateShowHidePos(buttons[i] == selected ? 1 : show);
    }
}

// --- the chosen button -------------------------------------------------------------------------------------

void BaseNavigationBar::SwitchToButton(ContentTabType tab) {
    const auto button = std::find_if(buttons.begin(), buttons.end(),
                                     [=](const auto& candidate) { return candidate->Type() == tab; });
    if (button == buttons.end() || *button == selected) return;
    if ((*button)->PlayButton()) basicButtonTransitionFinised = false;
    selected = *button;
    SetupTransition();
}

void BaseNavigationBar::SetupTransition() {
    for (const auto& button : buttons) button->CaptureTransitionableValues();
    transitionTimer = 0;
    startingMaskHeight = mask->Object().LocalRect().size[along];
    startingMaskPositionY = mask->Object().Position()[along];
}

void BaseNavigationBar::MoveSelection() {
    const bool isPlay = selected->PlayButton();
    if (IsClosed() || (ShouldClose && isPlay)) return;
    const float progress = Eased(Ease::OutQuart, Share(transitionTimer, transitionTime));
    for (const auto& button : buttons) button->UpdateTransitionValues(progress, button == selected, isPlay);
    SetMaskLeanPosition(progress);
    SetMaskSizeBasedOnAnchors(
        isPlay ? ScreenShape::GetDynamicSize(playButtonMaskHeight_narrow, playButtonMaskHeight_wide)
               : ScreenShape::GetDynamicSize(normalButtonMaskHeight_narrow, normalButtonMaskHeight_wide),
        progress);
    if (isPlay) {
        mask->SetSprite(GetMaskSpriteFrame(1 - progress));
    } else if (!basicButtonTransitionFinised) {
        mask->SetSprite(GetMaskSpriteFrame(progress));
        basicButtonTransitionFinised = progress >= 1;
    }
    transitionTimer = std::clamp(transitionTimer + engine::Time::Delta(), 0.0f, transitionTime);
}

void BaseNavigationBar::SetMaskSizeBasedOnAnchors(float finalMaskHeight, float transitionProgress) {
    vec2 maskSize = mask->Object().LocalRect().size;
    maskSize[along] = engine::Mix(startingMaskHeight, finalMaskHeight, Share(transitionProgress, 1));
    UI::ResizeTo(mask->Object(), maskSize);
}

void BaseNavigationBar::SetMaskLeanPosition(float transitionProgress) {
    vec3 position = mask->Object().Position();
    position[along] = engine::Mix(startingMaskPositionY, selected->Object().Position()[along],
                                  Share(transitionProgress, 1));
    mask->Object().SetPosition(position);
}

const Asset<engine::Sprite>& BaseNavigationBar::GetMaskSpriteFrame(float progress) const {
    const auto last = static_cast<float>(maskSprites.size() - 1);
    return maskSprites[static_cast<std::size_t>(std::ceil(last * progress))];
}

void BaseNavigationBar::UpdateHolderSize() {
    if (IsClosed()) return;
    const float thickness = ScreenShape::GetDynamicSize(holderWidth_narrow, holderWidth_wide);
    vec2 holderSize = holder->LocalRect().size;
    holderSize[1 - along] = thickness;
    UI::ResizeTo(*holder, holderSize);
    SetSize(thickness);
}

}
