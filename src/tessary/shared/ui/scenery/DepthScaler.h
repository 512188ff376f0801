#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// Makes a figure smaller the further it walks into the picture.
class DepthScaler : public Component {
public:
    float ScaleAtZ(float z) const { return scaleParam - 0.25f * z / walkZArea; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    /// How many have been given a tiny step in depth of their own, so that no two lie in one plane.
    static inline int offs = 0;

    float scaleMultiplier = 1;
    float scaleParam = 1;
    bool incrementOffset = false;
    float walkZArea = 13;
    bool useInitialScale = true;
    float _initialScale = 1;
};

}
