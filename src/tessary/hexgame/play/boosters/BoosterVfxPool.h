#pragma once
#include "tessary/shared/world/BoosterType.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

class BoosterVfxSet;

/// Hands out the effects of boosters. What was made is used again once it no longer plays.
class BoosterVfxPool : public Component {
public:
    /// Nothing for a kind without a template.
    BoosterVfxSet* TryGetVfx(BoosterType type, SceneObject* vfxParent);
    /// The first one of the kind.
    bool IsPlayingVfx(BoosterType type) const;

    void Fields(engine::FieldVisitor& field) override;

private:
    /// The first of a kind counts.
    std::vector<Ref<BoosterVfxSet>> boosterVfxPrefabs;
    std::vector<Ref<BoosterVfxSet>> boosterVfxPool;
};

}
