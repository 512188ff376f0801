#include "quillory/base/touch/DraggableCollider.h"

#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/touch/TouchTarget.h"

using engine::vec3;

namespace Quillory {

namespace {
const engine::Registered<DraggableCollider> registered{"DraggableCollider"};
}

void DraggableCollider::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("draggableTarget", draggableTarget);
}

void DraggableCollider::OnWake() {
    draggable = FindTouchTarget<IDraggable>(*this, draggableTarget);
    if (draggable) return;
    QuilLogger::LogError("No IDraggable found!");
    engine::SceneObject::Destroy(*this);
}

bool DraggableCollider::CanDrag() const {
    return draggable->CanDrag();
}

void DraggableCollider::OnDragStart(vec3 touchPos) {
    draggable->OnDragStart(touchPos);
}

void DraggableCollider::OnDragContinue(vec3 touchPos, engine::TouchPhase phase) {
    draggable->OnDragContinue(touchPos, phase);
}

void DraggableCollider::OnDragEnd(vec3 touchPos) {
    draggable->OnDragEnd(touchPos);
}

void DraggableCollider::OnDragCanceled(vec3 touchPos) {
    draggable->OnDragCanceled(touchPos);
}

engine::SceneObject& DraggableCollider::GetTransform() const {
    return draggable->GetTransform();
}

int DraggableCollider::GetPriority() const {
    return draggable->GetPriority();
}

}
