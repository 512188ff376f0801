#include "quillory/base/touch/ClickableCollider.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/touch/TouchTarget.h"

using engine::vec3;

namespace Quillory {

namespace {
const engine::Registered<ClickableCollider> registered{"ClickableCollider"};
}

void ClickableCollider::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("clickableTarget", clickableTarget);
    field("checkIfBeingClicked", checkIfBeingClicked);
    field("allowClickCancel", allowClickCancel);
}

void ClickableCollider::OnWake() {
    clickable = FindTouchTarget<IClickable>(*this, clickableTarget);
    if (!clickable) {
        QuilLogger::LogError("No IClickable found!");
        engine::SceneObject::Destroy(*this);
        return;
    }
    if (checkIfBeingClicked) coll2D = Object().Find<engine::Collider2D>();
}

bool ClickableCollider::OverlapPoint(vec3 touchPos) const {
    const engine::Camera* camera = engine::Camera::Main();
    return coll2D && camera && coll2D->Contains(camera->ScreenToWorld(touchPos));
}

bool ClickableCollider::CanClick() const {
    return clickable->CanClick();
}

void ClickableCollider::OnClickStart(vec3 touchPos) {
    if (!std::exchange(isBeingClicked, true)) clickable->OnClickStart(touchPos);
}

void ClickableCollider::OnClickContinue(vec3 touchPos) {
    if (!isBeingClicked) return;
    clickable->OnClickContinue(touchPos);
    if (allowClickCancel && !OverlapPoint(touchPos)) OnClickCanceled(touchPos);
}

void ClickableCollider::OnClickEnd(vec3 touchPos) {
    if (std::exchange(isBeingClicked, false)) clickable->OnClickEnd(touchPos);
}

void ClickableCollider::OnClickCanceled(vec3 touchPos) {
    if (std::exchange(isBeingClicked, false)) clickable->OnClickCanceled(touchPos);
}

engine::SceneObject& ClickableCollider::GetTransform() const {
    return clickable->GetTransform();
}

int ClickableCollider::GetPriority() const {
    return clickable->GetPriority();
}

}
