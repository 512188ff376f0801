#include "tessary/shared/scenery/SceneView.h"

#include "engine/drawing/Camera.h"
#include "engine/window/Screen.h"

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
    engine::Screen::OnChanged.Add(this, &SceneView::Fit);
    Fit();
}

void SceneView::OnDisable() {
    engine::Screen::OnChanged.Remove(this, &SceneView::Fit);
}

void SceneView::Fit() {
    Object().Get<engine::Camera>().size = std::max(height, width / engine::Screen::Aspect()) / 2;
}

}
