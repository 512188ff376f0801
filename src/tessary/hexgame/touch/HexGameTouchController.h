#pragma once
#include "tessary/shared/touch/TouchRouter.h"

namespace engine {
class Camera;
class Canvas;
}

namespace Tessary::HexGame {

/// The touch router of a level: a finger belongs to what it first lies on, something on the canvas before
/// anything on the board.
class HexGameTouchController : public Shared::TouchRouter {
public:
    /// Without a canvas only the board is looked at.
    HexGameTouchController(engine::Camera& uiCamera, engine::Canvas* uiRaycaster);

private:
    SceneObject* FindTouched(vec2 touchPos) const override;

    Ref<engine::Camera> uiCamera;
    Ref<engine::Canvas> uiRaycaster;
};

}
