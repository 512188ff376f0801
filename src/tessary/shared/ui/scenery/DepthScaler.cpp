#include "tessary/shared/ui/scenery/DepthScaler.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<DepthScaler> registered{"DepthScaler"};
constexpr float DepthStep = 0.0001f;
}

void DepthScaler::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("scaleMultiplier", scaleMultiplier);
    field("scaleParam", scaleParam);
    field("incrementOffset", incrementOffset);
    field("walkZArea", walkZArea);
    field("useInitialScale", useInitialScale);
}

void DepthScaler::OnStart() {
    if (incrementOffset)
        Object().SetLocalPosition(Object().LocalPosition() +
                                  vec3(0, 0, static_cast<float>(offs++) * DepthStep));
    _initialScale = useInitialScale ? Object().LocalScale().x : 1;
}

void DepthScaler::OnUpdate() {
    Object().SetLocalScale(scaleMultiplier * _initialScale * ScaleAtZ(Object().Position().z));
}

}
