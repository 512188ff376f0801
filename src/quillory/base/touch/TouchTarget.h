#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// Whom a forwarding component speaks to: the interface on its target object, without one the nearest on its
/// own object or above. Never itself. Nothing if there is none.
template <class Interface>
Interface* FindTouchTarget(const engine::Component& forwarder, const Ref<engine::SceneObject>& target) {
    const auto findOn = [&](const engine::SceneObject& object) -> Interface* {
        for (engine::Component* component : object.Components())
            if (component != &forwarder && !component->IsDoomed())
                if (auto* found = dynamic_cast<Interface*>(component)) return found;
        return nullptr;
    };
    if (target) return findOn(*target);
    for (const engine::SceneObject* object = &forwarder.Object(); object; object = object->Parent())
        if (Interface* found = findOn(*object)) return found;
    return nullptr;
}

}
