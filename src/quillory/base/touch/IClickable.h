#pragma once
#include "engine/maths/Maths.h"

namespace engine {
class SceneObject;
}

namespace Quillory {

/// Can be tapped through a scene's touch router. Positions are screen pixels.
class IClickable {
public:
    virtual ~IClickable() = default;

    /// Whether a click may start now.
    virtual bool CanClick() const = 0;
    virtual void OnClickStart(engine::vec3 /*touchPos*/) {}
    /// In every frame while the finger is down, resting or not.
    virtual void OnClickContinue(engine::vec3 /*touchPos*/) {}
    virtual void OnClickEnd(engine::vec3 /*touchPos*/) {}
    virtual void OnClickCanceled(engine::vec3 /*touchPos*/) {}
    virtual engine::SceneObject& GetTransform() const = 0;
    /// For routers that rank what lies under a finger.
    virtual int GetPriority() const { return 0; }
};

}
