#include "tessary/hexgame/play/touch/HexGameTouchController.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "quillory/base/touch/IClickable.h"
#include "quillory/base/touch/IDraggable.h"
#include "quillory/base/touch/TouchControls.h"

using Quillory::IClickable;
using Quillory::IDraggable;
using Quillory::TouchControls;
using Quillory::TouchInput;
using Type = Quillory::TouchInput::TOUCH_TYPE;

namespace Tessary::HexGame {

namespace {
vec3 PlaceOf(const TouchInput& touch) {
    return vec3(touch.Touch.position, 0);
}
}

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

void HexGameTouchController::TouchBegin(TouchInput& touch) {
    const vec3 place = PlaceOf(touch);
    const SceneObject* touched = FindTouched(vec2(place));
    if (!touched) return;

    if (auto* draggable = touched->Find<IDraggable>(); draggable && draggable->CanDrag()) {
        StartDrag(touch, *draggable, place);
        OnDragStart();
    } else if (auto* clickable = touched->Find<IClickable>(); clickable && clickable->CanClick()) {
        clickable->OnClickStart(place);
        touch.Type = Type::CLICK;
        touch.ClickObject = clickable;
    }
}

void HexGameTouchController::StartDrag(TouchInput& touch, IDraggable& draggable, vec3 touchPos) {
    // One that left another finger's hand belongs to this one now.
    for (const auto& [finger, other] : TouchControls::Instance->ActiveTouches)
        if (other->DragObject == &draggable) other->DragObject = nullptr;
    touch.Type = Type::DRAG;
    touch.DragObject = draggable;
    draggable.OnDragStart(touchPos);
}

void HexGameTouchController::TouchContinue(TouchInput& touch, engine::TouchPhase phase) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickContinue(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) touch.DragObject->OnDragContinue(PlaceOf(touch), phase);
}

void HexGameTouchController::TouchEnd(TouchInput& touch) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickEnd(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) {
        touch.DragObject->OnDragEnd(PlaceOf(touch));
        OnDragEnd();
    }
}

void HexGameTouchController::TouchCancel(TouchInput& touch) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickCanceled(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) {
        touch.DragObject->OnDragCanceled(PlaceOf(touch));
        OnDragCanceled();
    }
}

void HexGameTouchController::SwitchDraggableObjects(vec3 touchPos, IDraggable& firstObj,
                                                    IDraggable& secondObj) {
    for (const auto& [finger, touch] : TouchControls::Instance->ActiveTouches) {
        if (touch->DragObject != &firstObj) continue;
        if (secondObj.CanDrag()) StartDrag(*touch, secondObj, touchPos);
        return;
    }
}

}
