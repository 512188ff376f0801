#include "quillory/club/popups/LoadingPopup.h"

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

void LoadingPopup::Bring() {
    if (Current) return Current->Object().SetActive(true);
    Current = BringPopup<LoadingPopup>("LoadingPopup");
}

void LoadingPopup::Open() {
    Bring();
    Current->isLoaded = nullptr;
}

void LoadingPopup::Open(std::function<bool()> isLoaded, float maxLoadTime) {
    Bring();
    Current->isLoaded = std::move(isLoaded);
    Current->maxLoadTime = maxLoadTime;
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
    loadTime += engine::Time::Delta();
    if (!(isLoaded && isLoaded()) && loadTime < maxLoadTime) return;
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
