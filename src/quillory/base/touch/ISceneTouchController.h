#pragma once
#include "quillory/base/touch/TouchInput.h"
#include "quillory/Quillory.h"

namespace Quillory {

enum class GestureFlags { None = 0, Pinch = 1 };

/// A scene's touch router: finds what lies under a new finger, notes it in the finger's `TouchInput` and
/// passes the later phases on to it. A plain object that belongs to something in its scene and goes with it.
class ISceneTouchController : public engine::Referable {
public:
    /// What it handles.
    virtual GestureFlags Gestures() const { return GestureFlags::None; }

    /// Raised after an object has heard of it.
    Event<> OnDragStart;
    Event<> OnDragEnd;
    Event<> OnDragCanceled;

    virtual void TouchBegin(TouchInput& touch) = 0;
    /// In every frame while the finger is down, resting or not.
    virtual void TouchContinue(TouchInput& touch, engine::TouchPhase phase) = 0;
    /// The finger was lifted, or the phone took it away.
    virtual void TouchEnd(TouchInput& touch) = 0;
    /// The game no longer wants the touch.
    virtual void TouchCancel(TouchInput& touch) = 0;

    /// For others that put something under a finger, or let it move the camera. Scenes without a use for it
    /// ignore it.
    virtual void AssignDragObjectToTouch(TouchInput& touchInput, engine::SceneObject& dragObject) {}
    virtual void ChangeTouchToCameraScroll(TouchInput& touchInput) {}

    /// After all fingers of a frame.
    virtual void ProcessGesture(GestureFlags gesture) {}
};

}
