#pragma once
#include "tessary/hexgame/play/boosters/BoosterType.h"
#include "tessary/hexgame/presentation/effects/VfxSet.h"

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
