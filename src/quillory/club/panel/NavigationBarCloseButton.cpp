#include "quillory/club/panel/NavigationBarCloseButton.h"

#include "quillory/club/config/SubscriptionDisplaySettings.h"
#include "quillory/club/panel/SubscriptionRoot.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<NavigationBarCloseButton> registered{"NavigationBarCloseButton"};
}

void NavigationBarCloseButton::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("holder", holder);
}

void NavigationBarCloseButton::OnStart() {
    Listen(SubscriptionRoot::OnClosed, &NavigationBarCloseButton::Reset);
}

void NavigationBarCloseButton::OnEnable() {
    if (!SubscriptionDisplaySettings::DisplayNavigationBarCloseButton) return Object().SetActive(false);
    if (!SubscriptionFunctionalitySettings::DelayedNavigationBarCloseButton || startedAnimation)
        return holder->SetLocalScale(1);
    constexpr float DELAY = 5;
    constexpr float TIME = 1.5f;
    holder->SetLocalScale(0);
    appearing = engine::Tween::Scale(*holder, engine::vec3(1), TIME,
                                     {.delay = DELAY,
                                      .easing = engine::Ease::OutBack,
                                      .onStart = {this, [] { startedAnimation = true; }}});
}

void NavigationBarCloseButton::OnDisable() {
    if (!startedAnimation) Reset();
}

void NavigationBarCloseButton::Reset() {
    appearing.Cancel();
    startedAnimation = false;
    if (holder) holder->SetLocalScale(0);
}

void NavigationBarCloseButton::OnPointerClick(const engine::PointerEvent&) {
    SubscriptionRoot::Close("close_button", true);
}

}
