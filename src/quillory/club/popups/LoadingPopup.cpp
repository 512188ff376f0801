#include "quillory/club/popups/LoadingPopup.h"

#include "quillory/base/device/TimeUtils.h"
#include "quillory/club/controls/waiting/LoadingIndicatorController.h"

namespace Quillory::Subscription::Popups {

namespace {
const engine::Registered<LoadingPopup> registered{"LoadingPopup"};
}

Ref<LoadingPopup> LoadingPopup::Current;

void LoadingPopup::Fields(engine::FieldVisitor& field) {
    SubscriptionPopup::Fields(field);
    field("loadingIndicatorController", loadingIndicatorController);
}

void LoadingPopup::Open() {
    Open(nullptr, LONGEST_SILENCE);
}

void LoadingPopup::Open(std::function<bool()> isLoaded, float maxLoadTime) {
    if (Current) {
        Current->Object().SetActive(true);
    } else {
        Current = BringPopup<LoadingPopup>("LoadingPopup");
    }
    Current->isLoaded = std::move(isLoaded);
    Current->maxLoadTime = maxLoadTime;
    hasGivenUp = false;
    GoOn();
}

void LoadingPopup::GoOn() {
    if (Current) Current->loadTime = 0;
}

void LoadingPopup::Disable() {
    if (!IsOpened() || Current->loadingIndicatorController->IsDisabling()) return;
    Current->loadingIndicatorController->Disable({Current, [] { Current->Object().SetActive(false); }});
}

void LoadingPopup::InstantDisable() {
    if (!Current) return;
    Current->loadingIndicatorController->InstantDisable();
    Current->Object().SetActive(false);
}

bool LoadingPopup::IsOpened() {
    return Current && Current->Object().IsActive();
}

void LoadingPopup::OnEnable() {
    SubscriptionPopup::OnEnable();
    loadingIndicatorController->Enable();
    loadTime = 0;
}

void LoadingPopup::OnUpdate() {
    loadTime += TimeUtils::capped_unscaled_delta_time();
    const bool hasLoaded = isLoaded && isLoaded();
    if (!hasLoaded && loadTime < maxLoadTime) return;
    hasGivenUp = !hasLoaded;
    Disable();
    isLoaded = nullptr;
    loadTime = 0;
}

void LoadingPopup::OnDisable() {
    isLoaded = nullptr;
    loadTime = 0;
    SubscriptionPopup::OnDisable();
}

}
