#pragma once
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/pointer/PointerEvents.h"

namespace engine {

/// Brings the fingers to the elements of the user interface.
class Pointer {
public:
    /// Sends an event to all components of an object that handle it, for code that passes on what it got:
    /// `Pointer::Send(list, &IDrag::OnDrag, event)`. False when there is none.
    template <class Interface>
    static bool Send(SceneObject& object, void (Interface::*handler)(const PointerEvent&),
                     const PointerEvent& event) {
        return SendToAll<Interface>(object, [&](Interface& component) { (component.*handler)(event); });
    }

    /// Nothing when nothing is selected.
    static SceneObject* Selected();
    /// Selects an object, or nothing.
    static void Select(SceneObject* object);

private:
    friend class Finger;

    /// Handlers may destroy anything, also each other.
    template <class Interface, class Call>
    static bool SendToAll(SceneObject& object, const Call& call) {
        if (object.IsDoomed()) return false;
        std::vector<std::pair<Ref<Component>, Interface*>> handlers;
        for (Component* component : object.Components())
            if (component->IsRunning() && !component->IsDoomed())
                if (auto* handler = dynamic_cast<Interface*>(component))
                    handlers.emplace_back(component, handler);
        for (const auto& [component, handler] : handlers)
            if (component && component->IsRunning())
                Guarded(component->Class().name, [&] { call(*handler); });
        return !handlers.empty();
    }
};

}
