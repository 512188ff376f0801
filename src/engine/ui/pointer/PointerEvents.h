#pragma once
#include "engine/events/Ref.h"
#include "engine/maths/Maths.h"

namespace engine {

class Camera;
class SceneObject;

/// What one finger does to the user interface. Positions are pixels on the screen.
struct PointerEvent {
    int finger = 0;
    vec2 position{0};
    /// The last movement.
    vec2 delta{0};
    vec2 pressPosition{0};
    /// The topmost elements under the finger, when it came down and now.
    Ref<SceneObject> pressed;
    Ref<SceneObject> over;
    /// Of the canvas that was pressed; none for one over the screen.
    Ref<Camera> pressCamera;
    bool isDragging = false;
};

// Any component can implement these. Each kind of event goes to the nearest object, from the topmost graphic
// upwards, that handles this kind: to all its components, and to nobody above it.

class IPointerDown {
public:
    virtual void OnPointerDown(const PointerEvent& event) = 0;

protected:
    ~IPointerDown() = default;
};

/// Goes to the element that was pressed, wherever the finger is; already when a drag takes the finger away
/// from it.
class IPointerUp {
public:
    virtual void OnPointerUp(const PointerEvent& event) = 0;

protected:
    ~IPointerUp() = default;
};

/// After the release, if the finger is still over the element and no drag has taken it away.
class IPointerClick {
public:
    virtual void OnPointerClick(const PointerEvent& event) = 0;

protected:
    ~IPointerClick() = default;
};

/// A finger came down where a drag may follow.
class IPotentialDrag {
public:
    virtual void OnPotentialDrag(const PointerEvent& event) = 0;

protected:
    ~IPotentialDrag() = default;
};

// All three go to one object: the nearest that handles any of them and whose direction fits.
class IBeginDrag {
public:
    virtual void OnBeginDrag(const PointerEvent& event) = 0;

protected:
    ~IBeginDrag() = default;
};
class IDrag {
public:
    /// In every frame in which the finger has moved.
    virtual void OnDrag(const PointerEvent& event) = 0;

protected:
    ~IDrag() = default;
};
class IEndDrag {
public:
    virtual void OnEndDrag(const PointerEvent& event) = 0;

protected:
    ~IEndDrag() = default;
};

/// Leaves drags in other directions to those around it, such as a horizontal list inside a vertical one.
class IDragDirection {
public:
    virtual bool FitsDrag(vec2 movement) const = 0;

protected:
    ~IDragDirection() = default;
};

/// One element at a time is selected: the last one that was pressed, if it can be.
class ISelection {
public:
    virtual void OnSelected() = 0;
    virtual void OnDeselected() = 0;

protected:
    ~ISelection() = default;
};

/// Hears from a `CanvasGroup` around it, which may have begun or ceased to hold back its input.
class IInteractable {
public:
    virtual void OnInteractableChanged() = 0;

protected:
    ~IInteractable() = default;
};

}
