#include "tessary/hexgame/touch/HexGameTouchController.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Tessary::HexGame {

HexGameTouchController::HexGameTouchController(engine::Camera& uiCamera, engine::Canvas* uiRaycaster)
    : uiCamera(uiCamera), uiRaycaster(uiRaycaster) {}

SceneObject* HexGameTouchController::FindTouched(vec2 touchPos) const {
    if (uiRaycaster)
        if (const auto elements = uiRaycaster->ElementsAt(touchPos); !elements.empty())
            return &elements.front()->Object();
    const vec2 point(uiCamera->ScreenToWorld(vec3(touchPos, 0)));
    const auto colliders = engine::Physics::CollidersAt(point, 1);
    return colliders.empty() ? nullptr : &colliders.front()->Object();
}

}
