#pragma once
#include <cassert>
#include <memory>
#include <string_view>

#include "engine/events/Ref.h"
#include "engine/objects/routines/Answer.h"
#include "engine/objects/routines/Routine.h"

namespace engine {

class Collider2D;
class FieldVisitor;
class SceneObject;
struct ClassInfo;

/// The other side of a contact of two colliders. It is solid when neither of them is a trigger.
struct Contact {
    Ref<Collider2D> own;
    Ref<Collider2D> other;
    bool isSolid = false;
};

/// A behaviour of a scene object. Work starts in `OnWake` and ends in `OnDestroy`: constructors and
/// destructors have no body. An exception that leaves a callback is logged and ends only that callback.
class Component : public Referable {
public:
    ~Component() override;

    SceneObject& Object() const { return *object; }
    const ClassInfo& Class() const { return *classInfo; }

    /// The component's own switch. It acts only while the object is active.
    void SetEnabled(bool enabled);
    bool IsEnabled() const { return isEnabled; }
    /// Enabled, on an active object, in a scene.
    bool IsRunning() const { return isRunning; }
    /// Waits for its destruction and no longer counts for anything but its own callbacks.
    bool IsDoomed() const { return isDoomed; }

    /// Starts a routine of this component: its first step runs before this returns. The handle is empty when
    /// the routine ended in it, or when the object is inactive, which is logged.
    RoutineHandle Run(Routine routine);
    /// The same for a closure, which is kept as long as its routine: `Run([this]() -> Routine { ... })`.
    RoutineHandle Run(std::function<Routine()> closure);
    /// Harmless on one that has ended. Legal from inside: the step under way runs on to its next wait.
    void Stop(RoutineHandle routine);
    void StopAllRoutines();

    /// The authored fields, each listed once: the list serves loading, copying and checking.
    virtual void Fields(FieldVisitor&) {}

protected:
    Component();

    /// Calls a member of this component, with bound arguments before the event's, at each raise:
    /// `Listen(button->OnClick, &Popup::Close)`. That ends by itself: when the component is next disabled,
    /// or with its life if it was made in `OnWake` or `OnStart`, which come once, or while the component was
    /// off. The event may go first. The token serves to remove it earlier.
    template <class... Args, class Class, class... Parameters, class... Bound>
    HandlerToken Listen(Event<Args...>& event, void (Class::*member)(Parameters...), Bound... bound) {
        auto* const self = dynamic_cast<Class*>(this);
        assert(self && "Components listen with members of their own");
        return event.AddFor(ListeningTime(), self, member, std::move(bound)...);
    }
    /// The same for a closure.
    template <class... Args, class F>
        requires requires(F& callable, Args... args) { callable(args...); }
    HandlerToken Listen(Event<Args...>& event, F callable) {
        return event.AddFor(ListeningTime(), this, std::move(callable));
    }

    /// Once in a life, at the first activation, before anything else.
    virtual void OnWake() {}
    virtual void OnEnable() {}
    /// Once, before the first `OnUpdate`.
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnDisable() {}
    /// After all `OnDisable`s of the tree that goes.
    virtual void OnDestroy() {}

    virtual void OnPause(bool /*paused*/) {}
    virtual void OnFocus(bool /*focused*/) {}
    virtual void OnQuit() {}
    /// Two colliders began to overlap, or still do.
    virtual void OnContactBegan(const Contact&) {}
    virtual void OnContactStayed(const Contact&) {}
    /// The object's rectangle has another size than at the last call.
    virtual void OnRectChanged() {}

private:
    friend class SceneObject;
    friend class Lifecycle;
    friend class Contacts;
    friend class Copier;
    friend class Routines;

    /// Whose end silences what listens from now on.
    Owner ListeningTime();

    SceneObject* object = nullptr;
    const ClassInfo* classInfo = nullptr;
    /// From one `OnEnable` to the next `OnDisable`, for those who listen so long.
    std::unique_ptr<Referable> enabledTime;
    int runningRoutines = 0;
    bool isEnabled = true;
    bool isRunning = false;
    bool hasWoken = false;
    bool isStarting = false;
    bool hasStarted = false;
    bool hasEnded = false;
    bool isDoomed = false;
};

}
