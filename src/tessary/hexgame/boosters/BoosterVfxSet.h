#pragma once
#include "tessary/effects/VfxSet.h"
#include "tessary/shared/world/BoosterType.h"

namespace Tessary::HexGame {

/// How a booster reaches its tiles.
class BoosterVfxSet : public VfxSet {
public:
    BoosterType Type() const { return type; }

    void Fields(engine::FieldVisitor& field) override;

private:
    BoosterType type = BoosterType::MagicWand;
};

}
