#include "tessary/frame/scenery/TapRouter.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "quillory/base/touch/IClickable.h"
#include "quillory/base/touch/TouchControls.h"

using Quillory::TouchControls;
using Quillory::TouchInput;

namespace Tessary::Shared {

namespace {
const engine::Registered<TapRouter> registered{"TapRouter"};
}

void TapRouter::OnStart() {
    TouchControls::Instance->SetTouchController(&router);
    TouchControls::Instance->SetTouchEnabled(true);
}

void TapRouter::Router::TouchBegin(TouchInput& touch) {
    const vec3 place(touch.Touch.position, 0);
    if (!engine::Canvas::AllElementsAt(vec2(place)).empty()) return;

    const vec2 point(engine::Camera::Main()->ScreenToWorld(place));
    const auto touched = engine::Physics::CollidersAt(point, 1);
    auto* clickable = touched.empty() ? nullptr : touched.front()->Object().Find<Quillory::IClickable>();
    if (!clickable || !clickable->CanClick()) return;
    clickable->OnClickStart(place);
    touch.Type = TouchInput::TOUCH_TYPE::CLICK;
    touch.ClickObject = clickable;
}

void TapRouter::Router::TouchContinue(TouchInput& touch, engine::TouchPhase phase) {
    if (touch.ClickObject) touch.ClickObject->OnClickContinue(vec3(touch.Touch.position, 0));
}

void TapRouter::Router::TouchEnd(TouchInput& touch) {
    if (touch.ClickObject) touch.ClickObject->OnClickEnd(vec3(touch.Touch.position, 0));
}

void TapRouter::Router::TouchCancel(TouchInput& touch) {
    if (touch.ClickObject) touch.ClickObject->OnClickCanceled(vec3(touch.Touch.position, 0));
}

}
