#include "tessary/start/intro/OrientationFix.h"

#include "engine/drawing/Screen.h"

namespace Tessary::Start {

namespace {
const engine::Registered<OrientationFix> registered{"OrientationFix"};
}

void OrientationFix::KVP::Fields(engine::FieldVisitor& field) {
    field("Key", Key);
    field("Value", Value);
}

void OrientationFix::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("owl", owl);
    field("aspectRatioValues", aspectRatioValues);
}

void OrientationFix::OnStart() {
    if (!owl) return;
    const auto distance = [](const KVP& entry) { return std::abs(entry.Key - engine::Screen::Aspect()); };
    const auto closest =
        std::min_element(aspectRatioValues.begin(), aspectRatioValues.end(),
                         [&](const KVP& a, const KVP& b) { return distance(a) < distance(b); });
    const float scale = closest == aspectRatioValues.end() ? 0 : closest->Value;
    owl->SetLocalScale({scale, scale, owl->LocalScale().z});
}

}
