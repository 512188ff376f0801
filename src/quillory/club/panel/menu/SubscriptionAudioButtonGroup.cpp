#include "quillory/club/panel/menu/SubscriptionAudioButtonGroup.h"

#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/menu/SubscriptionAudioButton.h"

using engine::vec2;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<SubscriptionAudioButtonGroup> registered{"SubscriptionAudioButtonGroup"};
}

void SubscriptionAudioButtonGroup::Fields(engine::FieldVisitor& field) {
    SlidingGroup::Fields(field);
    field("hiddenHolderXPos", hiddenHolderXPos);
    field("holderSize2Items", holderSize2Items);
    field("holderSize3Items", holderSize3Items);
    field("holderExtraHeightWithButtonGroup", holderExtraHeightWithButtonGroup);
    field("startingAnchoredPosition", startingAnchoredPosition);
}

void SubscriptionAudioButtonGroup::OnWake() {
    // Those that are not offered stay, so that they can come back.
    for (auto* button : holder->FindAllInChildren<SubscriptionAudioButton>()) {
        buttons.emplace_back(button);
        Listen(button->OnClick, &SubscriptionAudioButtonGroup::OnButtonClicked);
    }
    SlidingGroup::OnWake();
}

void SubscriptionAudioButtonGroup::OnEnable() {
    SlidingGroup::OnEnable();
    ShowStates();
}

vec2 SubscriptionAudioButtonGroup::ShownPosition() const {
    // Upright it hangs as far below the edge as it is high.
    if (ScreenShape::PortraitMode()) return {0, -Size().y};
    return {0, startingAnchoredPosition.y + (isGroupingEnabled ? holderExtraHeightWithButtonGroup.Now() : 0)};
}

vec2 SubscriptionAudioButtonGroup::HiddenPosition() const {
    return {hiddenHolderXPos.Now() - LeftNotch(), ShownPosition().y};
}

vec2 SubscriptionAudioButtonGroup::Size() const {
    const auto active = std::count_if(buttons.begin(), buttons.end(),
                                      [](const auto& button) { return button->Object().IsActive(); });
    return active == 2 ? holderSize2Items.Now() : holderSize3Items.Now();
}

void SubscriptionAudioButtonGroup::OnTransition(float progress) {
    constexpr float STAGGER = 0.05f;
    const auto count = static_cast<float>(buttons.size());
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const float delay = STAGGER * (count - static_cast<float>(i));
        const float entrance = std::clamp((progress - delay) / (1 - STAGGER * count), 0.0f, 1.0f);
        buttons[i]->UpdateShowHidePos(engine::Eased(engine::Ease::OutBack, entrance));
    }
}

void SubscriptionAudioButtonGroup::OnButtonClicked(SubscriptionAudioType type) {
    auto& indicator = SubscriptionAudioButton::IndicatorOf(type);
    indicator.SetValue(!indicator.Value());
    ShowStates();
}

void SubscriptionAudioButtonGroup::ShowStates() {
    for (const auto& button : buttons)
        button->SetState(SubscriptionAudioButton::IndicatorOf(button->Type()).Value());
}

}
