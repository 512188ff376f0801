#include "tessary/shared/audio/LivelyPlace.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "tessary/shared/touch/TouchedThings.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<LivelyPlace> registered{"LivelyPlace"};
}

void LivelyPlace::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("volume", volume);
    field("perSecond", perSecond);
}

float LivelyPlace::VolumeOf(const SceneObject& source, bool isLoop) {
    auto* place = source.FindInAncestors<LivelyPlace>();
    if (!place || TouchedThings::WasTouched(source)) return 1;
    return !isLoop && place->IsCrowded() ? 0 : place->volume;
}

bool LivelyPlace::IsCrowded() {
    const double now = engine::Time::Now();
    std::erase_if(begun, [=](double time) { return now - time >= 1; });
    if (std::ssize(begun) >= perSecond) return true;
    begun.push_back(now);
    return false;
}

}
