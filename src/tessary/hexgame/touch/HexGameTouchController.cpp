#include "tessary/hexgame/touch/HexGameTouchController.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Tessary::HexGame {

namespace {

SceneObject* FindAt(vec3 place) {
    const auto colliders = engine::Physics::CollidersAt(vec2(place), 1);
    return colliders.empty() ? nullptr : &colliders.front()->Object();
}

}

HexGameTouchController::HexGameTouchController(engine::Camera& uiCamera, engine::Canvas* uiRaycaster)
    : uiCamera(uiCamera), uiRaycaster(uiRaycaster) {}

SceneObject* HexGameTouchController::FindTouched(vec2 touchPos) const {
    if (uiRaycaster)
        if (const auto elements = uiRaycaster->ElementsAt(touchPos); !elements.empty())
            return &elements.front()->Object();
    if (const engine::Camera* boardCamera = engine::Camera::Main()) {
        const engine::Ray ray = boardCamera->ScreenToRay(touchPos);
        // The board lies aslant; who stands beside it stands upright.
        if (const auto onBoard = engine::Physics::CastRay(ray))
            if (SceneObject* tile = FindAt(*onBoard)) return tile;
        if (SceneObject* standing = FindAt(ray.origin - ray.direction * (ray.origin.z / ray.direction.z)))
            return standing;
    }
    return FindAt(uiCamera->ScreenToWorld(vec3(touchPos, 0)));
}

}
