#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

class DollhouseIdleItemBase;
class DollhouseItemBase;
class ItemModel;

/// All things below an object, in the order of the tree: those of a room, or those outside.
class DollhouseItems {
public:
    DollhouseItems() = default;
    explicit DollhouseItems(const SceneObject& place);

    /// In a locked room they rest.
    void Init(bool isLocked) const;
    /// Those that animals use.
    std::vector<ItemModel*> Usable() const;
    /// Nothing without one.
    ItemModel* Door() const;

private:
    std::vector<Ref<DollhouseItemBase>> items;
    std::vector<Ref<DollhouseIdleItemBase>> idleItems;
};

}
