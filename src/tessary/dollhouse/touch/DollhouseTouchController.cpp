#include "tessary/dollhouse/touch/DollhouseTouchController.h"

#include <numbers>

#include "engine/drawing/Screen.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "quillory/base/touch/IClickable.h"
#include "quillory/base/touch/TouchControls.h"
#include "quillory/club/panel/SubscriptionRoot.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"

using Quillory::TouchControls;
using Quillory::TouchInput;
using Type = Quillory::TouchInput::TOUCH_TYPE;

namespace Tessary::Dollhouse {

namespace {

/// What lies deeper under a finger is out of reach.
constexpr int REACH = 5;
/// 9 mm on a phone, as a share of the screen's shorter side: no thing is harder to hit, however small it is.
constexpr float TARGET_SIZE = 110 / 720.0f;

}

DollhouseTouchController::DollhouseTouchController(DollhouseCameraController& cameraController,
                                                   std::vector<Ref<engine::Canvas>> canvases)
    : cameraController(cameraController), canvases(std::move(canvases)) {
    pan.OnUpdated.Add(engine::Forever, [this](const engine::Gesture& gesture) {
        if (firstCameraTouch) this->cameraController->OnDragGestureDetected(gesture, *firstCameraTouch);
    });
    pinch.OnUpdated.Add(engine::Forever, [this](const engine::Gesture&) {
        if (firstCameraTouch && secondCameraTouch)
            this->cameraController->OnZoomGestureDetected(pinch, *firstCameraTouch, *secondCameraTouch);
    });
}

// --- a new finger ------------------------------------------------------------------------------------------

void DollhouseTouchController::TouchBegin(TouchInput& touch) {
    if (Quillory::Subscription::SubscriptionRoot::IsOpen()) return;
    const vec3 place = PlaceOf(touch);
    for (const auto& canvas : canvases) {
        const auto elements = canvas->ElementsAt(vec2(place));
        if (elements.empty()) continue;
        TryTouchObject(touch, elements.front()->Object());
        return;
    }
    const vec2 point(cameraController->ScreenToWorldPoint(place));
    for (const engine::Collider2D* collider : engine::Physics::CollidersAt(point, REACH))
        if (TryTouchObject(touch, collider->Object())) return;
    if (!TryTouchNearThing(touch)) ScrollCamera(touch);
}

bool DollhouseTouchController::TryTouchNearThing(TouchInput& touch) {
    const vec3 place = PlaceOf(touch);
    const float reach = TARGET_SIZE / 2 * std::min(engine::Screen::Size().x, engine::Screen::Size().y);
    for (const float distance : {reach / 2, reach})
        for (int side = 0; side < 8; ++side) {
            const float angle = static_cast<float>(side) * std::numbers::pi_v<float> / 4;
            const vec3 near = place + distance * vec3(std::cos(angle), std::sin(angle), 0);
            const vec2 point(cameraController->ScreenToWorldPoint(near));
            for (const engine::Collider2D* collider : engine::Physics::CollidersAt(point, REACH)) {
                const SceneObject& thing = collider->Object();
                if (thing.Find<ClickableBackgroundItemBase>() && TryTouchObject(touch, thing)) return true;
            }
        }
    return false;
}

bool DollhouseTouchController::TryTouchObject(TouchInput& touch, const SceneObject& object) {
    // Rooms and toys fill the screen: a finger on one of them moves the camera as well.
    if (object.Find<DollhouseRoom>()) HoldCamera(touch);
    if (!TryTouch(touch, object)) return false;
    if (touch.Type == Type::CLICK && object.Find<ClickableBackgroundItemBase>()) HoldCamera(touch);
    return true;
}

void DollhouseTouchController::ScrollCamera(TouchInput& touch) {
    touch.Type = Type::SCROLL;
    HoldCamera(touch);
}

void DollhouseTouchController::HoldCamera(TouchInput& touch) {
    const auto count = TouchControls::Instance->ActiveTouches.size();
    if (count == 1) firstCameraTouch = touch;
    if (count == 2) secondCameraTouch = touch;
}

void DollhouseTouchController::ReleaseCamera(const TouchInput& touch) {
    for (auto* held : {&firstCameraTouch, &secondCameraTouch})
        if (held->Get() == &touch) *held = nullptr;
}

void DollhouseTouchController::ChangeTouchToCameraScroll(TouchInput& touch) {
    ScrollCamera(touch);
}

// --- and what becomes of it --------------------------------------------------------------------------------

void DollhouseTouchController::TouchContinue(TouchInput& touch, engine::TouchPhase phase) {
    TouchRouter::TouchContinue(touch, phase);
    if (touch.Type == Type::DRAG) ReleaseCamera(touch);
    if (touch.Type != Type::CLICK || touch.ClickDistanceMoved <= CLICK_MAX_MOVE_DISTANCE) return;
    if (touch.ClickObject) touch.ClickObject->OnClickCanceled(PlaceOf(touch));
    const bool movesCamera = firstCameraTouch == &touch || secondCameraTouch == &touch;
    ScrollCamera(touch);
    if (!movesCamera) pan.Restart();
}

void DollhouseTouchController::TouchEnd(TouchInput& touch) {
    TouchRouter::TouchEnd(touch);
    ReleaseCamera(touch);
}

void DollhouseTouchController::TouchCancel(TouchInput& touch) {
    TouchRouter::TouchCancel(touch);
    ReleaseCamera(touch);
}

}
