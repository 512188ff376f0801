#pragma once
#include "tessary/effects/TargetingVfxBase.h"

namespace engine {
class AudioClip;
}

namespace Tessary::HexGame {

enum class TargetingOrder { Simultaneous, Linear };

/// Reaches the cells without being seen, each in its own time.
class TargetingVfxWithDelay : public TargetingVfxBase {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void PlayEffect(TargetingMove move) override;
    /// One after the other.
    virtual Routine PlayLinearTargeting(TargetingMove move);
    /// In any order.
    virtual Routine PlaySimultaneousTargeting(TargetingMove move);

private:
    void End(const TargetingMove& move);

    TargetingOrder targetingOrder = TargetingOrder::Simultaneous;
    /// Seconds. Linear: before the first cell and before each further one. Simultaneous: at least and at
    /// most.
    vec2 delayMinMax{0};
    /// When all have been reached.
    Asset<engine::AudioClip> sfx;
};

}
