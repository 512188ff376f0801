#include "engine/objects/Lifecycle.h"

#include "engine/log/Log.h"
#include "engine/objects/routines/Routines.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Steps.h"

namespace engine {

namespace {

/// Components in the order of waking. A place is emptied while the list may be in use and closed later.
struct CallOrder {
    std::vector<Component*> components;
    bool hasGaps = false;

    void Add(Component& component) { components.push_back(&component); }
    void Remove(Component& component) {
        // Mostly the latest go first.
        const auto found = std::find(components.rbegin(), components.rend(), &component);
        if (found == components.rend()) return;
        *found = nullptr;
        hasGaps = true;
    }
    void CloseGaps() {
        if (std::exchange(hasGaps, false)) std::erase(components, nullptr);
    }
};

/// The objects whose activation is under way, the innermost last.
std::vector<SceneObject*> waking;

CallOrder notStarted;
CallOrder updated;

struct RectWatcher {
    Component* component;
    vec2 size;
};
std::vector<RectWatcher> rectWatchers;

// What was marked, and what was destroyed but whose memory may still be on the stack.
std::vector<Ref<SceneObject>> markedObjects;
std::vector<Ref<Component>> markedComponents;
std::vector<SceneObject*> deadObjects;
std::vector<Component*> deadComponents;

template <class F>
void CallGuarded(Component& component, F&& call) {
    Guarded(component.Class().name, std::forward<F>(call));
}

}

void Lifecycle::Enter(SceneObject& object, SceneObject* parent, Scene* scene, const Pose* pose) {
    object.parent = parent;
    object.scene = parent ? parent->scene : scene;
    (parent ? parent->children : scene->roots).push_back(&object);
    object.MarkPlaceStale();
    if (pose) {
        object.SetRotation(pose->rotation);
        object.SetPosition(pose->position);
    }
    FlagsChanged(object);
}

void Lifecycle::Enter(std::span<SceneObject* const> roots, Scene& scene, Scene& persistent) {
    for (SceneObject* root : roots) {
        root->scene = root->isPersistent ? &persistent : &scene;
        root->scene->roots.push_back(root);
    }
    for (SceneObject* root : roots)
        if (root->IsAlive()) FlagsChanged(*root);
}

/// Makes the flags that depend on the ancestors true for the whole tree before anybody is called.
void Lifecycle::Settle(SceneObject& object, bool parentIsActive, bool parentIsDoomed, Scene* scene) {
    object.scene = scene;
    object.isActiveInHierarchy = object.isActive && parentIsActive;
    object.isDoomed = object.isMarkedForDestruction || parentIsDoomed;
    for (SceneObject* child : object.children)
        Settle(*child, object.isActiveInHierarchy, object.isDoomed, scene);
}

void Lifecycle::Settle(SceneObject& object) {
    if (const SceneObject* parent = object.parent) {
        Settle(object, parent->isActiveInHierarchy, parent->isDoomed, parent->scene);
    } else {
        // Templates are in no scene, so nothing below them is ever active.
        Settle(object, object.scene && !object.scene->isLeaving, false, object.scene);
    }
}

void Lifecycle::FlagsChanged(SceneObject& object) {
    const bool wasActive = object.isActiveInHierarchy;
    Settle(object);
    if (object.isActiveInHierarchy) {
        // What only moves as it wakes is in a walk already, which reaches its children in their turn.
        if (!wasActive || std::ranges::find(waking, &object) == waking.end()) Activate(object);
    } else if (wasActive) {
        Deactivate(object);
    }
}

void Lifecycle::Activate(SceneObject& object) {
    waking.push_back(&object);
    // Components and children may come, go and be switched meanwhile: late ones are activated by themselves.
    for (std::size_t i = 0; i < object.components.size() && object.isActiveInHierarchy; ++i) {
        Component& component = *object.components[i];
        if (component.isDoomed) continue;
        Wake(component);
        if (object.isActiveInHierarchy && component.isEnabled) TurnOn(component);
    }
    const std::vector<SceneObject*> children = object.children;
    for (SceneObject* child : children)
        if (child->IsAlive() && child->parent == &object && child->isActiveInHierarchy) Activate(*child);
    waking.pop_back();
}

void Lifecycle::Deactivate(SceneObject& object) {
    // A handler may switch the object on again: whoever has not been told by then runs on.
    for (std::size_t i = 0; i < object.components.size() && !object.isActiveInHierarchy; ++i)
        TurnOff(*object.components[i]);
    const std::vector<SceneObject*> children = object.children;
    for (SceneObject* child : children)
        if (child->IsAlive() && child->parent == &object && !child->isActiveInHierarchy) Deactivate(*child);
}

void Lifecycle::Wake(Component& component) {
    if (component.hasWoken) return;
    component.hasWoken = true;
    CallGuarded(component, [&] { component.OnWake(); });
}

void Lifecycle::TurnOn(Component& component) {
    if (component.isRunning || component.isDoomed) return;
    component.isRunning = true;
    if (component.classInfo->overridden.onStart && !component.hasStarted) notStarted.Add(component);
    if (component.classInfo->overridden.onUpdate) updated.Add(component);
    if (component.classInfo->overridden.onRectChanged)
        rectWatchers.push_back({&component, component.object->LocalRect().size});
    CallGuarded(component, [&] { component.OnEnable(); });
}

void Lifecycle::TurnOff(Component& component) {
    if (component.isRunning) {
        component.isRunning = false;
        if (component.classInfo->overridden.onStart && !component.hasStarted) notStarted.Remove(component);
        if (component.classInfo->overridden.onUpdate) updated.Remove(component);
        if (component.classInfo->overridden.onRectChanged)
            for (RectWatcher& watcher : rectWatchers)
                if (watcher.component == &component) watcher.component = nullptr;
        component.enabledTime.reset();
        Routines::StopAll(component);
        CallGuarded(component, [&] { component.OnDisable(); });
    }
    Routines::StopAll(component);
}

void Lifecycle::EnabledChanged(Component& component) {
    const SceneObject& object = component.Object();
    if (!component.isEnabled) {
        TurnOff(component);
    } else if (component.hasWoken && object.isActiveInHierarchy) {
        TurnOn(component);
    }
}

void Lifecycle::WakeAdded(Component& component) {
    if (!component.Object().isActiveInHierarchy) return;
    Wake(component);
    if (component.Object().isActiveInHierarchy && component.isEnabled) TurnOn(component);
}

void Lifecycle::UpdateAll() {
    for (std::size_t i = 0; i < notStarted.components.size(); ++i) {
        Component* component = notStarted.components[i];
        if (!component) continue;
        notStarted.components[i] = nullptr;
        component->hasStarted = component->isStarting = true;
        CallGuarded(*component, [&] { component->OnStart(); });
        component->isStarting = false;
    }
    notStarted.components.clear();
    notStarted.hasGaps = false;

    // What is enabled meanwhile has its first frame first, in the next one.
    const std::size_t count = updated.components.size();
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = updated.components[i])
            CallGuarded(*component, [&] { component->OnUpdate(); });
    updated.CloseGaps();
}

void Lifecycle::ReportRects() {
    const std::size_t count = rectWatchers.size();
    for (std::size_t i = 0; i < count; ++i) {
        Component* component = rectWatchers[i].component;
        if (!component) continue;
        const vec2 size = component->Object().LocalRect().size;
        if (AreSame(size, std::exchange(rectWatchers[i].size, size))) continue;
        CallGuarded(*component, [&] { component->OnRectChanged(); });
    }
    std::erase_if(rectWatchers, [](const RectWatcher& watcher) { return !watcher.component; });
}

void Lifecycle::Collect(SceneObject& object, std::vector<SceneObject*>& tree) {
    object.isLeaving = true;
    tree.push_back(&object);
    for (SceneObject* child : object.children) Collect(*child, tree);
}

void Lifecycle::DestroyAll(std::span<SceneObject* const> objects) {
    for (SceneObject* object : objects) {
        if (!object->IsAlive()) continue;
        object->isMarkedForDestruction = true;
        object->isLeaving = true;
        object->isActive = false;
        Settle(*object);
        Deactivate(*object);
    }
    // Handlers may have moved children away, and the last calls may hang others into the tree: what is below
    // when all have been told goes.
    std::vector<SceneObject*> tree;
    for (std::size_t told = 0;; told = tree.size()) {
        tree.clear();
        for (SceneObject* object : objects)
            if (object->IsAlive()) Collect(*object, tree);
        if (tree.size() == told) break;
        for (SceneObject* object : tree)
            for (std::size_t i = 0; i < object->components.size(); ++i) End(*object->components[i]);
    }

    for (SceneObject* object : objects)
        if (auto* siblings = object->IsAlive() ? object->Siblings() : nullptr) std::erase(*siblings, object);
    for (SceneObject* object : tree) {
        for (Component* component : object->components) component->EndLife();
        object->EndLife();
        deadObjects.push_back(object);
    }
}

/// The last call that a component gets.
void Lifecycle::End(Component& component) {
    if (!component.hasWoken || !component.IsAlive() || component.hasEnded) return;
    component.hasEnded = true;
    CallGuarded(component, [&] { component.OnDestroy(); });
    Routines::StopAll(component);
}

void Lifecycle::DestroyNow(SceneObject& object) {
    if (!object.IsAlive() || object.isLeaving) return;
    SceneObject* only = &object;
    DestroyAll({&only, 1});
}

void Lifecycle::DestroyNow(Component& component) {
    if (!component.IsAlive() || component.hasEnded) return;
    component.isDoomed = true;
    TurnOff(component);
    End(component);
    if (!component.IsAlive()) return;
    std::erase(component.object->components, &component);
    component.EndLife();
    deadComponents.push_back(&component);
}

void Lifecycle::DestroyLater(SceneObject& object) {
    if (!object.IsAlive() || object.isMarkedForDestruction) return;
    object.isMarkedForDestruction = true;
    markedObjects.push_back(&object);
    Settle(object);  // only the mark spreads: the components go on to the end of the frame
}

void Lifecycle::DestroyLater(Component& component) {
    if (!component.IsAlive() || component.isDoomed) return;
    component.isDoomed = true;
    markedComponents.push_back(&component);
}

void Lifecycle::Unload(Scene& scene) {
    // What is made in the last calls never wakes, and goes too.
    scene.isLeaving = true;
    while (!scene.roots.empty()) DestroyAll(std::vector(scene.roots));
    scene.isLeaving = false;
}

void Lifecycle::DestroyMarked() {
    // Destruction may mark more, which goes in the same frame.
    while (!markedObjects.empty() || !markedComponents.empty()) {
        for (const auto& component : std::exchange(markedComponents, {}))
            if (component) DestroyNow(*component);
        for (const auto& object : std::exchange(markedObjects, {}))
            if (object) DestroyNow(*object);
    }
    // A whole scene is freed in several frames.
    constexpr std::size_t ObjectsOfAFrame = 500;
    FreeMemory(ObjectsOfAFrame);
}

/// A coroutine that is a member of an object may still wait.
void Lifecycle::FreeMemory(std::size_t atMost) {
    std::erase_if(deadComponents, [](Component* component) {
        if (component->IsPinned()) return false;
        delete component;
        return true;
    });
    std::erase_if(deadObjects, [&](SceneObject* object) {
        if (atMost == 0) return false;
        const bool isPinned =
            object->IsPinned() || std::any_of(object->components.begin(), object->components.end(),
                                              [](Component* c) { return c->IsPinned(); });
        if (isPinned) return false;
        --atMost;
        delete object;
        return true;
    });
}

template <class F>
void Lifecycle::ForEachRunning(F&& call) {
    std::vector<Ref<Component>> running;
    for (Scene* scene : Scenes::Loaded())
        for (SceneObject* root : scene->Roots())
            for (Component* component : root->FindAllInChildren<Component>())
                if (component->isRunning) running.emplace_back(component);
    for (const auto& component : running)
        if (component) CallGuarded(*component, [&] { call(*component); });
}

void Lifecycle::Pause(bool paused) {
    ForEachRunning([paused](Component& component) { component.OnPause(paused); });
}

void Lifecycle::Focus(bool focused) {
    ForEachRunning([focused](Component& component) { component.OnFocus(focused); });
}

void Lifecycle::Quit() {
    ForEachRunning([](Component& component) { component.OnQuit(); });
}

struct FrameSteps {
    static inline const AtStep updates{Step::Updates, &Lifecycle::UpdateAll};
    static inline const AtStep rects{Step::RectChanges, &Lifecycle::ReportRects};
    static inline const AtStep destruction{Step::Destruction, &Lifecycle::DestroyMarked};
};

}
