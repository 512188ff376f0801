#include "tessary/hexgame/boosters/BoosterVfxSet.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<BoosterVfxSet> registered{"BoosterVfxSet"};
}

void BoosterVfxSet::Fields(engine::FieldVisitor& field) {
    VfxSet::Fields(field);
    field("type", type);
}

}
