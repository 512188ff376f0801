#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Turns its object for ever.
class RotateAnimation : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    /// 1 against the clock, -1 with it.
    int rotateDirection = 1;
    /// Seconds for a turn.
    float rotateTime = 1;
};

}
