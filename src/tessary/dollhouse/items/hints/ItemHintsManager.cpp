#include "tessary/dollhouse/items/hints/ItemHintsManager.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/input/Touch.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"

using engine::Time;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<ItemHintsManager> registered{"ItemHintsManager"};

// Seconds.
constexpr double LONGEST_TAP = 0.25;
constexpr double INTERVAL = 0.04;

}

void ItemHintsManager::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("dollhouseController", dollhouseController);
    field("itemHintPrefab", itemHintPrefab);
}

void ItemHintsManager::OnUpdate() {
    HideOthers();
    if (isShowing && Time::Now() >= nextTime) ShowNext();
}

void ItemHintsManager::ShowItemHints() {
    if (std::exchange(isShowing, true)) return;
    nextTime = Time::Now() + LONGEST_TAP;
    const auto touches = engine::Touches::Current();
    const engine::Camera* camera = engine::Camera::Main();
    if (camera && !touches.empty()) start = vec2(camera->ScreenToWorld(vec3(touches.back().position, 0)));
}

void ItemHintsManager::HideOthers() {
    for (const auto& hint : hints.Used()) {
        const DollhouseItemBase* item = hint->Item();
        if (hint->IsHiding() || (isShowing && item && item->CanShowHint())) continue;
        hint->HideHint({hint, [hint] { hint->Object().SetActive(false); }});
    }
}

void ItemHintsManager::ShowNext() {
    const auto shown = hints.Used();
    DollhouseItemBase* nearest = nullptr;
    float least = 0;
    for (ItemModel* usable : dollhouseController->UsableItems()) {
        auto* item = dynamic_cast<DollhouseItemBase*>(usable);
        if (!item || !item->CanShowHint()) continue;
        if (std::ranges::any_of(shown, [&](const auto& hint) { return hint->Item() == item; })) continue;
        const float distance = glm::distance(vec2(item->HintPosition()), start);
        if (nearest && distance >= least) continue;
        nearest = item;
        least = distance;
    }
    if (!nearest) return;
    hints.Take(*itemHintPrefab, &Object()).ShowHint(*nearest);
    nextTime = Time::Now() + INTERVAL;
}

}
