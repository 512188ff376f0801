#pragma once
#include "quillory/base/touch/ISceneTouchController.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// Gives each finger of a scene to what it first lies on, to be dragged or else to be tapped. A scene's own
/// router only says what lies where, or offers the finger to several things.
class TouchRouter : public Quillory::ISceneTouchController {
public:
    void TouchBegin(Quillory::TouchInput& touch) override;
    void TouchContinue(Quillory::TouchInput& touch, engine::TouchPhase phase) override;
    void TouchEnd(Quillory::TouchInput& touch) override;
    void TouchCancel(Quillory::TouchInput& touch) override;

    /// The finger that holds the first object goes on with the second, if that can be dragged now. The first
    /// is not told.
    void SwitchDraggableObjects(vec3 touchPos, Quillory::IDraggable& firstObj,
                                Quillory::IDraggable& secondObj);

protected:
    /// The nearest at this point of the screen, or nothing.
    virtual SceneObject* FindTouched(vec2 /*touchPos*/) const { return nullptr; }

    /// Whether the object takes the finger. What can be dragged is not tapped.
    bool TryTouch(Quillory::TouchInput& touch, const SceneObject& object);
    static vec3 PlaceOf(const Quillory::TouchInput& touch) { return vec3(touch.Touch.position, 0); }

private:
    static void StartDrag(Quillory::TouchInput& touch, Quillory::IDraggable& draggable, vec3 touchPos);
};

}
