#pragma once
#include "quillory/base/touch/ISceneTouchController.h"
#include "tessary/Tessary.h"

namespace engine {
class Camera;
class Canvas;
}

namespace Tessary::HexGame {

/// The touch router of a level: a finger belongs to what it first lies on, something on the canvas before
/// anything on the board.
class HexGameTouchController : public Quillory::ISceneTouchController {
public:
    /// Without a canvas only the board is looked at.
    HexGameTouchController(engine::Camera& uiCamera, engine::Canvas* uiRaycaster);

    void TouchBegin(Quillory::TouchInput& touch) override;
    void TouchContinue(Quillory::TouchInput& touch, engine::TouchPhase phase) override;
    void TouchEnd(Quillory::TouchInput& touch) override;
    void TouchCancel(Quillory::TouchInput& touch) override;

    /// The finger that holds the first object goes on with the second, if that can be dragged now. The first
    /// is not told.
    void SwitchDraggableObjects(vec3 touchPos, Quillory::IDraggable& firstObj,
                                Quillory::IDraggable& secondObj);

private:
    SceneObject* FindTouched(vec2 touchPos) const;
    static void StartDrag(Quillory::TouchInput& touch, Quillory::IDraggable& draggable, vec3 touchPos);

    Ref<engine::Camera> uiCamera;
    Ref<engine::Canvas> uiRaycaster;
};

}
