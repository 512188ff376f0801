#include "tessary/shared/touch/TapRouter.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/touch/TouchControls.h"

using Quillory::TouchControls;

namespace Tessary::Shared {

namespace {
const engine::Registered<TapRouter> registered{"TapRouter"};
}

void TapRouter::OnStart() {
    TouchControls::Instance->SetTouchController(&router);
    TouchControls::Instance->SetTouchEnabled(true);
}

SceneObject* TapRouter::Router::FindTouched(vec2 touchPos) const {
    if (!engine::Canvas::AllElementsAt(touchPos).empty()) return nullptr;
    const vec2 point(engine::Camera::Main()->ScreenToWorld(vec3(touchPos, 0)));
    const auto touched = engine::Physics::CollidersAt(point, 1);
    return touched.empty() ? nullptr : &touched.front()->Object();
}

}
