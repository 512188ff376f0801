#include "tessary/shared/scenery/SceneView.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<SceneView> registered{"SceneView"};
}

void SceneView::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("width", width);
    field("height", height);
}

void SceneView::OnEnable() {
    Listen(engine::Screen::OnChanged, &SceneView::Fit);
    Fit();
}

void SceneView::Fit() {
    Object().Get<engine::Camera>().size = std::max(height, width / engine::Screen::Aspect()) / 2;
}

}
