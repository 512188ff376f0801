#include "quillory/base/ads/InGameAdUnit.h"

#include "engine/drawing/Renderer.h"
#include "engine/ui/Graphic.h"
#include "quillory/base/ads/AdServices.h"

namespace Quillory {

namespace {
const engine::RegisteredData<InGameAds::InGameAdUnitConfig> registeredConfig{"InGameAdUnitConfig"};
const engine::Registered<PlaceholderReferences> registeredReferences{"PlaceholderReferences"};
const engine::Registered<InGameAdUnit> registered{"InGameAdUnit"};
}

void InGameAds::InGameAdUnitConfig::Fields(engine::FieldVisitor& field) {
    field("renderType", renderType);
    field("aspectRatio", aspectRatio);
}

void PlaceholderReferences::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rendererComponent", rendererComponent);
}

engine::Renderer* PlaceholderReferences::Renderer() {
    if (!rendererComponent) rendererComponent = Object().Find<engine::Renderer>();
    return rendererComponent.Get();
}

void InGameAdUnit::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("config", config);
    field("placeholder", placeholder);
    field("interactableUnit", InteractableUnit);
    field("deactivatePlaceholderRendererOnAwake", deactivatePlaceholderRendererOnAwake);
    field("handleClick", handleClick);
}

void InGameAdUnit::OnWake() {
    if (deactivatePlaceholderRendererOnAwake && placeholder) HidePlaceholder();
}

void InGameAdUnit::HidePlaceholder() {
    auto* references = placeholder->Find<PlaceholderReferences>();
    if (auto* drawn = references ? references->Renderer() : placeholder->Find<engine::Renderer>())
        drawn->SetEnabled(false);
    if (auto* drawn = placeholder->Find<engine::Graphic>()) drawn->SetEnabled(false);
}

void InGameAdUnit::OnEnable() {
    AdServices::AddInGameAdUnit(this);
    state = State::Enabled;
    Show();
}

void InGameAdUnit::OnDisable() {
    AdServices::RemoveInGameAdUnit(this);
    Reset();
}

bool InGameAdUnit::Show() {
    return state != State::ShowingAd &&
           AdServices::ShowAd(AdLocation::KEYWORD_IN_GAME, {}, {.in_game_ad_unit = this});
}

void InGameAdUnit::SetShowing(AdService& service) {
    if (state != State::Enabled) return;
    activeService = service;
    state = State::ShowingAd;
}

void InGameAdUnit::Reset() {
    activeService = nullptr;
    state = State::Disabled;
}

void InGameAdUnit::Interact() {
    if (InteractableUnit) InteractEvent(this);
}

void InGameAdUnit::SetHandleClick(bool handles) {
    if (std::exchange(handleClick, handles) != handles) HandleClickStateChangedEvent(this, handles);
}

}
