#include "engine/ui/WorldWindow.h"

#include "engine/drawing/RenderQueue.h"
#include "engine/drawing/Screen.h"

namespace engine {

namespace {

const Registered<WorldWindow> registered{"WorldWindow"};

/// In front of everything.
constexpr float EyeDistance = 100;

}

void WorldWindow::OnWake() {
    eye = SceneObject::Create("WindowEye").Add<Camera>();
    eye->SetEnabled(false);
}

void WorldWindow::OnDestroy() {
    if (eye) eye->Object().Destroy();
}

void WorldWindow::LookAt(const SceneObject& newThing, vec3 middle, vec2 size) {
    thing = newThing;
    eye->Object().SetPosition(middle - vec3(0, 0, EyeDistance));
    seenSize = size;
}

void WorldWindow::Draw(DrawList& list, DrawState state) {
    if (!thing) return;
    const Rectangle rect = Object().LocalRect();
    const vec2 shares = rect.size / seenSize;
    const float unit = std::max(shares.x, shares.y);
    eye->size = std::max(rect.size.y, rect.size.x / Screen::Aspect()) / unit / 2;
    seen.Clear();
    seen.camera = eye.Get();
    RenderQueue::Fill(*eye, seen, thing.Get());

    const mat4 place = Object().World();
    const vec2 middle = eye->Object().Position();
    std::uint8_t seenMask = 0;
    std::uint8_t mask = 0;
    list.Append(
        seen,
        [&](DrawState part) {
            part.clip = state.clip;
            if (part.maskLevel == 0) return part;
            if (std::exchange(seenMask, part.maskLevel) != part.maskLevel) mask = list.BeginMask();
            part.maskLevel = mask;
            return part;
        },
        [&](Vertex vertex) {
            const vec2 inRect = rect.Centre() + (vec2(vertex.position) - middle) * unit;
            vertex.position = vec3(place * vec4(inRect, 0, 1));
            return vertex;
        });
}

Bounds WorldWindow::WorldBounds() const {
    const auto corners = Object().WorldCorners();
    return BoundsAround(corners, 0, Object().Position());
}

}
