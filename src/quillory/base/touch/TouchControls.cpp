#include "quillory/base/touch/TouchControls.h"

#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "quillory/base/logging/QuilLogger.h"

using engine::Touch;
using engine::Touches;
using engine::TouchPhase;

namespace Quillory {

namespace {
const engine::Registered<TouchControls> registered{"TouchControls"};
}

Ref<TouchControls> TouchControls::Instance;

void TouchControls::OnWake() {
    if (Instance) {
        SetEnabled(false);
        Object().SetActive(false);
        return;
    }
    Instance = this;
    Listen(engine::Scenes::SceneChanged, &TouchControls::ClearActiveTouches);
    TouchesEnabled = true;
}

void TouchControls::OnUpdate() {
    if (IsDispatching() && !Touches::Current().empty()) HandleTouches();
}

void TouchControls::SetTouchEnabled(bool enable) {
    TouchesEnabled = enable;
    if (!enable) ClearActiveTouches();
}

void TouchControls::SetTouchController(Ref<ISceneTouchController> newController) {
    activeTouchController = newController;
    ClearActiveTouches();
}

void TouchControls::ClearActiveTouches() {
    ActiveTouches.clear();
}

void TouchControls::CancelActiveTouches() {
    const auto cancelled = ActiveTouches;
    for (const auto& [finger, touch] : cancelled)
        if (activeTouchController) activeTouchController->TouchCancel(*touch);
    ClearActiveTouches();
}

Touch TouchControls::CreateFakeTouch(TouchPhase phase) {
    constexpr int FakeFinger = 99;
    return {.finger = FakeFinger, .position = Touches::Pointer(), .phase = phase};
}

void TouchControls::HandleTouches() {
    // The router may switch touches off, and its failure with one finger costs the others nothing.
    for (std::size_t i = 0; i < Touches::Current().size() && IsDispatching(); ++i)
        engine::Guarded("a touch", [&] { HandleTouch(Touches::Current()[i]); });
    if (IsDispatching()) activeTouchController->ProcessGesture(GestureFlags::Pinch);
}

/// Whether something of the publisher's own lies there, such as the developers' console: it hangs below the
/// same root.
bool TouchControls::IsCovered(engine::vec2 point) const {
    const auto elements = engine::Canvas::AllElementsAt(point);
    const engine::SceneObject* root = &Object();
    while (root->Parent()) root = root->Parent();
    return !elements.empty() && elements.front()->Object().IsBelow(*root);
}

void TouchControls::HandleTouch(Touch touch) {
    if (touch.phase == TouchPhase::Began) {
        if (!IsCovered(touch.position)) HandleTouchStart(touch);
    } else if (!ActiveTouches.contains(touch.finger)) {
        return;
    } else if (touch.phase == TouchPhase::Moved || touch.phase == TouchPhase::Stationary) {
        HandleTouchContinue(touch);
    } else {
        HandleTouchEnd(touch);
    }
}

std::shared_ptr<TouchInput> TouchControls::HandleTouchStart(const Touch& touch) {
    const auto input = std::make_shared<TouchInput>(touch);
    if (const auto existing = ActiveTouches.find(touch.finger); existing != ActiveTouches.end())
        EndExisting(existing->second);
    ActiveTouches[touch.finger] = input;
    activeTouchController->TouchBegin(*input);
    return input;
}

/// By value: the router may forget the finger meanwhile.
void TouchControls::EndExisting(std::shared_ptr<TouchInput> touch) {
    QuilLogger::LogFormat(engine::LogLevel::Warning,
                          "TOUCHCONTROLS - Detected touch that has the same fingerId as an existing one. "
                          "fingerID: {0}, Type: {1}",
                          {std::to_string(touch->Touch.finger), engine::NameOf(touch->Type)});
    try {
        activeTouchController->TouchEnd(*touch);
    } catch (const std::exception& error) {
        QuilLogger::LogError(std::string("TOUCHCONTROLS - Error while ending existing touch: ") +
                             error.what());
    }
}

void TouchControls::HandleTouchContinue(const Touch& touch) {
    const auto input = ActiveTouches.at(touch.finger);
    input->UpdateTouch(touch);
    activeTouchController->TouchContinue(*input, touch.phase);
}

void TouchControls::HandleTouchEnd(const Touch& touch) {
    // The router still finds the finger among the others; it goes even if the router fails.
    struct Forgetting {
        TouchControls& controls;
        int finger;
        ~Forgetting() { controls.ActiveTouches.erase(finger); }
    } const atTheEnd{*this, touch.finger};

    const auto input = ActiveTouches.at(touch.finger);
    input->AddNewFrame(touch);
    activeTouchController->TouchEnd(*input);
}

}
