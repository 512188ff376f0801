#include "engine/native/NativeScreen.h"

#include <algorithm>

#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/input/WindowInput.h"
#include "engine/objects/Frame.h"
#include "engine/time/Pace.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {

namespace {
constexpr int AboveEverything = 1'000'000;
Ref<SceneObject> shown;
}

void NativeScreen::Show(std::shared_ptr<NativeScreen> screen) {
    Frame::ShowModal([screen] { screen->Run(); });
}

SceneObject* NativeScreen::Shown() {
    return shown.Get();
}

void NativeScreen::Run() {
    const Touches::Elsewhere fingers;
    shown = SceneObject::Create("NativeScreen");
    const std::shared_ptr<void> removal(nullptr, [](void*) { shown->DestroyNow(); });
    shown->Add<Canvas>().SetOrder(AboveEverything);
    Build(*shown);
    while (isOpen && !Frame::IsQuitting()) {
        const double seconds = Pace::NextPictureOverGame();
        Window::HearPlatform();
        SampleInput();
        TakeTouches();
        // Nobody has seen it while the game was in the background.
        Update(std::min<double>(seconds, Time::MaximumDelta()));
        DrawFrame();
        Window::Present();
    }
}

void NativeScreen::TakeTouches() {
    for (const Touch& touch : Touches::Current()) {
        if (touch.phase != TouchPhase::Began && touch.phase != TouchPhase::Ended) continue;
        const auto elements = shown->Get<Canvas>().ElementsAt(touch.position);
        SceneObject* element = elements.empty() ? nullptr : &elements.front()->Object();
        if (touch.phase == TouchPhase::Began) {
            pressed = element;
        } else if (element && pressed == element) {
            OnTap(*element);
        }
    }
}

}
