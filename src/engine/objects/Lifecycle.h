#pragma once
#include <limits>

#include "engine/objects/SceneObject.h"

namespace engine {

/// Wakes, enables, updates and destroys objects, in the order that `Component` promises.
class Lifecycle {
public:
    /// Puts a tree that was built asleep into a scene or under a parent, and wakes it if it is active there.
    static void Enter(SceneObject& object, SceneObject* parent, Scene* scene, const Pose* pose = nullptr);
    /// All roots are in place before the first of them wakes. Persistent ones go to a scene of their own.
    static void Enter(std::span<SceneObject* const> roots, Scene& scene, Scene& persistent);
    static void FlagsChanged(SceneObject& object);
    static void EnabledChanged(Component& component);
    static void WakeAdded(Component& component);

    static void DestroyNow(SceneObject& object);
    static void DestroyNow(Component& component);
    static void DestroyLater(SceneObject& object);
    static void DestroyLater(Component& component);
    /// All `OnDisable`s, then all `OnDestroy`s, then all references test false.
    static void Unload(Scene& scene);

    /// Frees what was destroyed, when no callback is on the stack: all of it, or so many objects.
    static void FreeMemory(std::size_t atMost = std::numeric_limits<std::size_t>::max());

    template <class F>
    static void ForEachRunning(F&& call);
    static void Pause(bool paused);
    static void Focus(bool focused);
    static void Quit();

private:
    friend struct FrameSteps;
    static void Settle(SceneObject& object);
    static void Settle(SceneObject& object, bool parentIsActive, bool parentIsDoomed, Scene* scene);
    static void Activate(SceneObject& object);
    static void Deactivate(SceneObject& object);
    static void Wake(Component& component);
    static void TurnOn(Component& component);
    static void TurnOff(Component& component);
    static void DestroyAll(std::span<SceneObject* const> objects);
    static void Collect(SceneObject& object, std::vector<SceneObject*>& tree);
    static void End(Component& component);
    static void UpdateAll();
    static void ReportRects();
    static void DestroyMarked();
};

}
