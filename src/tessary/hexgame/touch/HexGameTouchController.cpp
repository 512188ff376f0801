#include "tessary/hexgame/touch/HexGameTouchController.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Tessary::HexGame {

namespace {

SceneObject* FrontOf(const std::vector<engine::Collider2D*>& colliders) {
    return colliders.empty() ? nullptr : &colliders.front()->Object();
}

}

HexGameTouchController::HexGameTouchController(engine::Camera& uiCamera, engine::Canvas* uiRaycaster)
    : uiCamera(uiCamera), uiRaycaster(uiRaycaster) {}

SceneObject* HexGameTouchController::FindTouched(vec2 touchPos) const {
    if (uiRaycaster)
        if (const auto elements = uiRaycaster->ElementsAt(touchPos); !elements.empty())
            return &elements.front()->Object();
    if (const engine::Camera* boardCamera = engine::Camera::Main())
        if (SceneObject* seen =
                FrontOf(engine::Physics::CollidersAlong(boardCamera->ScreenToRay(touchPos), 1)))
            return seen;
    return FrontOf(engine::Physics::CollidersAt(vec2(uiCamera->ScreenToWorld(vec3(touchPos, 0))), 1));
}

}
