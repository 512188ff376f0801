#include "tessary/shared/touch/TouchRouter.h"

#include "quillory/base/touch/IClickable.h"
#include "quillory/base/touch/IDraggable.h"
#include "quillory/base/touch/TouchControls.h"

using Quillory::IClickable;
using Quillory::IDraggable;
using Quillory::TouchControls;
using Quillory::TouchInput;
using Type = Quillory::TouchInput::TOUCH_TYPE;

namespace Tessary::Shared {

namespace {
vec3 PlaceOf(const TouchInput& touch) {
    return vec3(touch.Touch.position, 0);
}
}

void TouchRouter::TouchBegin(TouchInput& touch) {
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

void TouchRouter::StartDrag(TouchInput& touch, IDraggable& draggable, vec3 touchPos) {
    // One that left another finger's hand belongs to this one now.
    for (const auto& [finger, other] : TouchControls::Instance->ActiveTouches)
        if (other->DragObject == &draggable) other->DragObject = nullptr;
    touch.Type = Type::DRAG;
    touch.DragObject = draggable;
    draggable.OnDragStart(touchPos);
}

void TouchRouter::TouchContinue(TouchInput& touch, engine::TouchPhase phase) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickContinue(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) touch.DragObject->OnDragContinue(PlaceOf(touch), phase);
}

void TouchRouter::TouchEnd(TouchInput& touch) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickEnd(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) {
        touch.DragObject->OnDragEnd(PlaceOf(touch));
        OnDragEnd();
    }
}

void TouchRouter::TouchCancel(TouchInput& touch) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickCanceled(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) {
        touch.DragObject->OnDragCanceled(PlaceOf(touch));
        OnDragCanceled();
    }
}

void TouchRouter::SwitchDraggableObjects(vec3 touchPos, IDraggable& firstObj, IDraggable& secondObj) {
    for (const auto& [finger, touch] : TouchControls::Instance->ActiveTouches) {
        if (touch->DragObject != &firstObj) continue;
        if (secondObj.CanDrag()) StartDrag(*touch, secondObj, touchPos);
        return;
    }
}

}
