#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Keeps a part of the world in view whatever the shape of the screen: the camera shows at least this much of
/// it.
class SceneView : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void Fit();

    float width = 10.4f;
    float height = 7.2f;
};

}
