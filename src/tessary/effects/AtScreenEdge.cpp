#include "tessary/effects/AtScreenEdge.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"

namespace Tessary {

namespace {
const engine::Registered<AtScreenEdge> registered{"AtScreenEdge"};
}

void AtScreenEdge::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("place", place);
}

void AtScreenEdge::OnEnable() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    const float distance = camera->WorldToScreen(Object().Position()).z;
    Object().SetPosition(camera->ScreenToWorld(vec3(place * vec2(engine::Screen::Size()), distance)));
}

}
