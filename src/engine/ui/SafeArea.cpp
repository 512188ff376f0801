#include "engine/ui/SafeArea.h"

#include "engine/drawing/Screen.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
const Registered<SafeArea> registered{"SafeArea"};
}

void SafeArea::OnWake() {
    Fit();
    Listen(Screen::OnChanged, &SafeArea::Fit);
}

void SafeArea::Fit() {
    const Rectangle safe = Screen::SafeArea();
    const vec2 screen(Screen::Size());
    Object().SetPlacement({.anchorMin = safe.min / screen,
                           .anchorMax = safe.Max() / screen,
                           .pivot = Object().Placement().pivot,
                           .anchoredPosition = vec2(0),
                           .sizeDelta = vec2(0)});
}

}
