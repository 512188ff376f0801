#pragma once
#include "engine/input/Gesture.h"
#include "tessary/shared/touch/TouchRouter.h"

namespace engine {
class Canvas;
}

namespace Tessary::Dollhouse {

class DollhouseCameraController;

/// Decides what a new finger gets: something of the user interface, an animal or a prop to drag, something to
/// tap, or else the camera. The front-most that wants it wins. A tap that slides away moves the camera from
/// then on.
class DollhouseTouchController : public Shared::TouchRouter {
public:
    /// The length of a tap's way, in pixels.
    static constexpr float CLICK_MAX_MOVE_DISTANCE = 25;

    /// Canvases in the order in which they are asked.
    DollhouseTouchController(DollhouseCameraController& cameraController,
                             std::vector<Ref<engine::Canvas>> canvases);

    void TouchBegin(Quillory::TouchInput& touch) override;
    void TouchContinue(Quillory::TouchInput& touch, engine::TouchPhase phase) override;
    void TouchEnd(Quillory::TouchInput& touch) override;
    void TouchCancel(Quillory::TouchInput& touch) override;
    void ChangeTouchToCameraScroll(Quillory::TouchInput& touch) override;

private:
    bool TryTouchObject(Quillory::TouchInput& touch, const SceneObject& object);
    /// The finger has missed a thing by little.
    bool TryTouchNearThing(Quillory::TouchInput& touch);
    void ScrollCamera(Quillory::TouchInput& touch);
    /// The first two fingers on the screen can move the camera.
    void HoldCamera(Quillory::TouchInput& touch);
    void ReleaseCamera(const Quillory::TouchInput& touch);

    Ref<DollhouseCameraController> cameraController;
    std::vector<Ref<engine::Canvas>> canvases;
    // Forgotten touches test false by themselves.
    Ref<Quillory::TouchInput> firstCameraTouch;
    Ref<Quillory::TouchInput> secondCameraTouch;
    engine::PanGesture pan;
    engine::PinchGesture pinch;
};

}
