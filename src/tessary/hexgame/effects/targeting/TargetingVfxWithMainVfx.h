#pragma once
#include "tessary/effects/TargetingVfxBase.h"

namespace Tessary {
class VfxBase;
}

namespace Tessary::HexGame {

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
