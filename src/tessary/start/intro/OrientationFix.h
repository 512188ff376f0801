#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Start {

/// Gives the mascot the size that suits the shape of the screen.
class OrientationFix : public Component {
public:
    struct KVP {
        /// Width divided by height.
        float Key = 0;
        /// The scale at this shape.
        float Value = 0;

        void Fields(engine::FieldVisitor& field);
    };

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Ref<SceneObject> owl;
    /// The closest one counts.
    std::vector<KVP> aspectRatioValues;
};

}
