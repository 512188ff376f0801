#pragma once
#include "tessary/hexgame/presentation/effects/TargetingVfxBase.h"

namespace Tessary::HexGame {

class VfxBase;

/// One effect for the whole move. It reaches all cells when it begins or when it ends.
class TargetingVfxWithMainVfx : public TargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(TargetingMove move) override;

private:
    Routine PlayMainVfx(TargetingMove move);

    /// Seconds before it begins.
    float delay = 0;
    Ref<VfxBase> vfx;
    bool targetCellsInstantly = false;
};

}
