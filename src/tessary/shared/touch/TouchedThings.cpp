#include "tessary/shared/touch/TouchedThings.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"

namespace Tessary::Shared {

namespace {

struct TouchedThing {
    Ref<SceneObject> thing;
    double time = 0;
};

std::vector<TouchedThing>& Remembered() {
    static std::vector<TouchedThing> things;
    std::erase_if(things, [](const TouchedThing& it) {
        return !it.thing || engine::Time::Now() - it.time > TouchedThings::MEMORY;
    });
    return things;
}

}

void TouchedThings::Touch(SceneObject& thing) {
    auto& things = Remembered();
    const auto known = std::ranges::find_if(things, [&](const auto& it) { return it.thing == &thing; });
    if (known == things.end()) {
        things.push_back({thing, engine::Time::Now()});
    } else {
        known->time = engine::Time::Now();
    }
}

bool TouchedThings::WasTouched(const SceneObject& thing) {
    const auto& things = Remembered();
    for (const SceneObject* object = &thing; object; object = object->Parent())
        if (std::ranges::any_of(things, [&](const auto& it) { return it.thing == object; })) return true;
    return false;
}

}
