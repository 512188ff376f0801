#pragma once
#include "engine/objects/Pool.h"
#include "tessary/hexgame/boosters/BoosterVfxSet.h"
#include "tessary/shared/world/BoosterType.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

/// Hands out the effects of boosters. What was made is used again once it no longer plays.
class BoosterVfxPool : public Component {
public:
    /// Nothing for a kind without a template.
    BoosterVfxSet* TryGetVfx(BoosterType type, SceneObject* vfxParent);
    bool IsPlayingVfx(BoosterType type) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// The first of a kind counts.
    std::vector<Ref<BoosterVfxSet>> boosterVfxPrefabs;
    engine::Pool<BoosterVfxSet> boosterVfxPool{[](const BoosterVfxSet& vfx) { return !vfx.IsVfxPlaying(); }};
};

}
