#pragma once
#include "tessary/Tessary.h"

namespace Tessary {

/// Puts its object to a point of the picture, whatever the shape of the screen, each time it is switched on.
/// The object stays as far from the main camera as it was authored.
class AtScreenEdge : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    /// From the lower left, 0 to 1; beyond for what is to begin outside.
    vec2 place{0.5f};
};

}
