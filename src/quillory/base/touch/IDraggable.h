#pragma once
#include "engine/input/Touch.h"

namespace engine {
class SceneObject;
}

namespace Quillory {

/// Can be dragged through a scene's touch router. Positions are screen pixels.
class IDraggable {
public:
    virtual ~IDraggable() = default;

    /// Whether a drag may start now.
    virtual bool CanDrag() const = 0;
    virtual void OnDragStart(engine::vec3 touchPos) = 0;
    /// In every frame while the finger is down, resting or not.
    virtual void OnDragContinue(engine::vec3 touchPos, engine::TouchPhase phase) = 0;
    virtual void OnDragEnd(engine::vec3 touchPos) = 0;
    virtual void OnDragCanceled(engine::vec3 touchPos) = 0;
    virtual engine::SceneObject& GetTransform() const = 0;
    /// For routers that rank what lies under a finger.
    virtual int GetPriority() const { return 0; }
};

}
