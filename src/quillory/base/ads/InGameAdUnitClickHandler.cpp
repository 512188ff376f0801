#include "quillory/base/ads/InGameAdUnitClickHandler.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Touch.h"
#include "engine/physics/Collider2D.h"
#include "quillory/base/ads/InGameAdUnit.h"

namespace Quillory {

namespace {
const engine::Registered<InGameAdUnitClickHandler> registered{"InGameAdUnitClickHandler"};
}

void InGameAdUnitClickHandler::OnWake() {
    ad_unit = Object().FindInAncestors<InGameAdUnit>();
    collider = Object().Find<engine::Collider2D>();
    if (!ad_unit) return SetEnabled(false);
    OnHandleClickChanged(ad_unit, ad_unit->HandleClick());
    Listen(ad_unit->HandleClickStateChangedEvent, &InGameAdUnitClickHandler::OnHandleClickChanged);
}

void InGameAdUnitClickHandler::OnHandleClickChanged(Ref<InGameAdUnit>, bool handles) {
    SetEnabled(handles);
    if (collider) collider->SetEnabled(handles);
}

void InGameAdUnitClickHandler::OnPointerClick(const engine::PointerEvent&) {
    if (IsRunning() && ad_unit) ad_unit->Interact();
}

void InGameAdUnitClickHandler::OnUpdate() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!collider || !camera) return;
    for (const engine::Touch& touch : engine::Touches::Current()) {
        const bool isOver = collider->Contains(camera->ScreenToWorld(engine::vec3(touch.position, 0)));
        if (touch.phase == engine::TouchPhase::Began && isOver) finger = touch.finger;
        if (touch.phase != engine::TouchPhase::Ended || finger != touch.finger) continue;
        finger.reset();
        if (isOver) ad_unit->Interact();
    }
}

}
