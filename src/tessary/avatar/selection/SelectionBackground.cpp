#include "tessary/avatar/selection/SelectionBackground.h"

#include "engine/drawing/Camera.h"

namespace Tessary::Avatar {

namespace {
const engine::Registered<SelectionBackground> registered{"SelectionBackground"};
}

void SelectionBackground::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("slash", slash);
    field("slashWidth", slashWidth);
    field("slashMoveTime", slashMoveTime);
    field("slashMoveEase", slashMoveEase);
}

void SelectionBackground::OnWake() {
    initSlashPos = slash->LocalPosition();
}

void SelectionBackground::Sweep(float direction) {
    const engine::Camera& camera = *engine::Camera::Main();
    const float halfScreen = camera.size * camera.Aspect();
    const vec3 beyond = initSlashPos + vec3((slashWidth + halfScreen) * direction, 0, 0);
    sweeping = engine::Tween::MoveLocal(*slash, beyond, slashMoveTime, {.easing = slashMoveEase});
}

}
