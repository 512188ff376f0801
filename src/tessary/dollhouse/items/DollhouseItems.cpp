#include "tessary/dollhouse/items/DollhouseItems.h"

#include <algorithm>

#include "tessary/dollhouse/items/DollhouseIdleItemBase.h"
#include "tessary/dollhouse/items/DollhouseItemBase.h"

namespace Tessary::Dollhouse {

DollhouseItems::DollhouseItems(const SceneObject& place) {
    for (DollhouseItemBase* item : place.FindAllInChildren<DollhouseItemBase>(true)) items.emplace_back(item);
    for (DollhouseIdleItemBase* item : place.FindAllInChildren<DollhouseIdleItemBase>(true))
        idleItems.emplace_back(item);
}

void DollhouseItems::Init(bool isLocked) const {
    for (const auto& item : items) item->Init(isLocked);
    for (const auto& item : idleItems) item->Init(isLocked);
}

std::vector<ItemModel*> DollhouseItems::Usable() const {
    std::vector<ItemModel*> usable;
    for (const auto& item : items)
        if (item && item->Object().IsActiveInHierarchy()) usable.push_back(item.Get());
    return usable;
}

ItemModel* DollhouseItems::Door() const {
    const auto door = std::ranges::find_if(items, [](const auto& item) { return item->IsDoor(); });
    return door == items.end() ? nullptr : door->Get();
}

}
