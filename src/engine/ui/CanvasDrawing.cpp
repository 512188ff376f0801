// Draws the canvases of the frame after the cameras, by their order.
#include <glm/gtc/matrix_transform.hpp>

#include "engine/drawing/Camera.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasTree.h"

namespace engine {

namespace {

/// Elements may be turned out of the plane of the screen.
constexpr float DepthOfScreen = 10000;

mat4 ToClip(const Camera* eye) {
    if (eye) return eye->Projection() * eye->View();
    const vec2 size(Screen::Size());
    return glm::ortho(0.0f, size.x, 0.0f, size.y, -DepthOfScreen, DepthOfScreen);
}

void DrawCanvases() {
    static DrawList list;
    Canvas::FollowAll();
    for (const Canvas* canvas : Canvas::InDrawingOrder()) {
        list.Clear();
        list.camera = canvas->Root().camera.Get();
        PaintCanvas(*canvas, list);
        GraphicsDevice::Draw(list, ToClip(list.camera));
    }
}
const AtDraw registered{AtDraw::Canvases, &DrawCanvases};

}

}
