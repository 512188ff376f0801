#include "tessary/hexgame/boosters/BoosterVfxPool.h"

#include <algorithm>

namespace Tessary::HexGame {

namespace {

const engine::Registered<BoosterVfxPool> registered{"BoosterVfxPool"};

BoosterType TypeOf(const Ref<BoosterVfxSet>& set) {
    return set->Type();
}

}

void BoosterVfxPool::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("boosterVfxPrefabs", boosterVfxPrefabs);
}

BoosterVfxSet* BoosterVfxPool::TryGetVfx(BoosterType type, SceneObject* vfxParent) {
    const auto prefab = std::ranges::find(boosterVfxPrefabs, type, TypeOf);
    if (prefab == boosterVfxPrefabs.end()) return nullptr;
    return &boosterVfxPool.Take(**prefab, vfxParent, engine::Pose());
}

bool BoosterVfxPool::IsPlayingVfx(BoosterType type) const {
    return std::ranges::any_of(boosterVfxPool.Used(),
                               [type](const auto& set) { return TypeOf(set) == type; });
}

}
