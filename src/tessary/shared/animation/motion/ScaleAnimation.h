#pragma once
#include "engine/maths/Easing.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Makes its object grow and shrink for ever.
class ScaleAnimation : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    float scaleMultiplier = 1.1f;
    /// Seconds for one way.
    float scaleTime = 0.5f;
    engine::Ease scaleEase = engine::Ease::InOutSine;
};

}
