#include "tessary/hexgame/play/boosters/BoosterVfxPool.h"

#include <algorithm>

#include "tessary/hexgame/play/boosters/BoosterVfxSet.h"

namespace Tessary::HexGame {

namespace {

const engine::Registered<BoosterVfxPool> registered{"BoosterVfxPool"};

/// Nothing when there is none.
BoosterVfxSet* FindType(const std::vector<Ref<BoosterVfxSet>>& sets, BoosterType type) {
    const auto found =
        std::ranges::find_if(sets, [&](const auto& set) { return set && set->Type() == type; });
    return found == sets.end() ? nullptr : found->Get();
}

}

void BoosterVfxPool::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("boosterVfxPrefabs", boosterVfxPrefabs);
}

BoosterVfxSet* BoosterVfxPool::TryGetVfx(BoosterType type, SceneObject* vfxParent) {
    std::erase_if(boosterVfxPool, [](const auto& set) { return !set; });
    for (const auto& set : boosterVfxPool) {
        if (set->Type() != type || set->IsVfxPlaying()) continue;
        set->Object().SetParent(vfxParent);
        return set.Get();
    }
    const BoosterVfxSet* prefab = FindType(boosterVfxPrefabs, type);
    if (!prefab) return nullptr;
    return boosterVfxPool.emplace_back(engine::Instantiate(*prefab, vfxParent, engine::Pose())).Get();
}

bool BoosterVfxPool::IsPlayingVfx(BoosterType type) const {
    const BoosterVfxSet* set = FindType(boosterVfxPool, type);
    return set && set->IsVfxPlaying();
}

}
