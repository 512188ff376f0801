#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// Removes its object after a time.
class DestroySelf : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    /// Seconds that remain.
    float timer = 1;
};

}
