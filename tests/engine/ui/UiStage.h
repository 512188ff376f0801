#pragma once
#include "engine/drawing/Screen.h"
#include "engine/input/Touch.h"
#include "engine/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A canvas of 1280 x 720 pixels with a finger.
class UiStage : public Stage {
protected:
    UiStage() { Window::Resize({1280, 720}); }

    /// A rectangle around a point that counts from the middle of its parent.
    static SceneObject& Box(const char* name, SceneObject& parent, vec2 place, vec2 size) {
        SceneObject& box = SceneObject::Create(name, &parent);
        box.SetPlacement({.anchoredPosition = place, .sizeDelta = size});
        box.Add<Graphic>();
        return box;
    }

    static void Press(vec2 point, int finger = 0) {
        Touches::Press(finger, point);
        RunFrames(2);
    }
    static void Slide(vec2 from, vec2 to, int finger = 0) {
        constexpr int Steps = 8;
        for (int i = 1; i <= Steps; ++i) {
            Touches::Move(finger, Mix(from, to, static_cast<float>(i) / Steps));
            RunFrames(1);
        }
    }
    static void Release(int finger = 0) {
        Touches::Release(finger);
        RunFrames(2);
    }
    static void Tap(vec2 point) {
        Press(point);
        Release();
    }

    Canvas& canvas = SceneObject::Create("Canvas").Add<Canvas>();
    SceneObject& page = canvas.Object();
};

constexpr vec2 Middle{640, 360};

}
