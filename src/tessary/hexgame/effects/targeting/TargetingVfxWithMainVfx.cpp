#include "tessary/hexgame/effects/targeting/TargetingVfxWithMainVfx.h"

#include "tessary/effects/VfxBase.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<TargetingVfxWithMainVfx> registered{"TargetingVfxWithMainVfx"};
}

void TargetingVfxWithMainVfx::Fields(engine::FieldVisitor& field) {
    TargetingVfxBase::Fields(field);
    field("delay", delay);
    field("vfx", vfx);
    field("targetCellsInstantly", targetCellsInstantly);
}

void TargetingVfxWithMainVfx::PlayEffect(TargetingMove move) {
    Run(PlayMainVfx(std::move(move)));
}

Routine TargetingVfxWithMainVfx::PlayMainVfx(TargetingMove move) {
    co_await Seconds(delay);
    if (targetCellsInstantly) move.TargetAllCells();
    vfx->PlayVfx(move.colorTypes, {this, [this, move] {
                                       if (!targetCellsInstantly) move.TargetAllCells();
                                       move.End();
                                   }});
}

}
