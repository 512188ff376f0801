#include "tessary/shared/touch/TouchRouter.h"

#include "quillory/base/touch/IClickable.h"
#include "quillory/base/touch/IDraggable.h"
#include "quillory/base/touch/TouchControls.h"
#include "tessary/shared/touch/TouchedThings.h"

using Quillory::IClickable;
using Quillory::IDraggable;
using Quillory::TouchControls;
using Quillory::TouchInput;
using Type = Quillory::TouchInput::TOUCH_TYPE;

namespace Tessary::Shared {

void TouchRouter::TouchBegin(TouchInput& touch) {
    if (const SceneObject* touched = FindTouched(touch.Touch.position)) TryTouch(touch, *touched);
}

bool TouchRouter::TryTouch(TouchInput& touch, const SceneObject& object) {
    const vec3 place = PlaceOf(touch);
    if (auto* draggable = object.Find<IDraggable>(); draggable && draggable->CanDrag()) {
        StartDrag(touch, *draggable, place);
        OnDragStart();
        return true;
    }
    auto* clickable = object.Find<IClickable>();
    if (!clickable || !clickable->CanClick()) return false;
    TouchedThings::Touch(clickable->GetTransform());
    clickable->OnClickStart(place);
    touch.Type = Type::CLICK;
    touch.ClickObject = clickable;
    return true;
}

void TouchRouter::StartDrag(TouchInput& touch, IDraggable& draggable, vec3 touchPos) {
    // One that left another finger's hand belongs to this one now.
    for (const auto& [finger, other] : TouchControls::Instance->ActiveTouches)
        if (other->DragObject == &draggable) other->DragObject = nullptr;
    touch.Type = Type::DRAG;
    touch.DragObject = draggable;
    TouchedThings::Touch(draggable.GetTransform());
    draggable.OnDragStart(touchPos);
}

void TouchRouter::TouchContinue(TouchInput& touch, engine::TouchPhase phase) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickContinue(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) touch.DragObject->OnDragContinue(PlaceOf(touch), phase);
}

void TouchRouter::TouchEnd(TouchInput& touch) {
    if (touch.Type == Type::CLICK && touch.ClickObject) touch.ClickObject->OnClickEnd(PlaceOf(touch));
    if (touch.Type == Type::DRAG && touch.DragObject) {
        TouchedThings::Touch(touch.DragObject->GetTransform());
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
