#include "tessary/dollhouse/items/hints/ItemHintsManager.h"

#include <algorithm>

#include "tessary/dollhouse/House.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<ItemHintsManager> registered{"ItemHintsManager"};
}

void ItemHintsManager::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("dollhouseController", dollhouseController);
    field("itemHintPrefab", itemHintPrefab);
}

void ItemHintsManager::OnUpdate() {
    HideOthers();
    if (isShowing) ShowMissing();
}

void ItemHintsManager::HideOthers() {
    for (const auto& hint : hints.Used()) {
        const DollhouseItemBase* item = hint->Item();
        if (hint->IsHiding() || (isShowing && item && item->CanShowHint())) continue;
        hint->HideHint({hint, [hint] { hint->Object().SetActive(false); }});
    }
}

void ItemHintsManager::ShowMissing() {
    const auto shown = hints.Used();
    for (ItemModel* usable : dollhouseController->UsableItems()) {
        auto* item = dynamic_cast<DollhouseItemBase*>(usable);
        const bool hasHint =
            std::ranges::any_of(shown, [&](const auto& hint) { return hint->Item() == item; });
        if (item && item->CanShowHint() && !hasHint) hints.Take(*itemHintPrefab, &Object()).ShowHint(*item);
    }
}

}
