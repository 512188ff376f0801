#include "engine/ui/WorldLabel.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/authored/Fields.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

const Registered<WorldLabel> registered{"WorldLabel"};

constexpr float Scale = 1 / Sprite::PixelsPerUnit;

/// On the screen, for a unit of the world at a place.
float PixelsPerWorldUnit(const Camera* camera, vec3 place) {
    if (!camera) return 1;
    const vec3 up = camera->Object().Rotation() * vec3(0, 1, 0);
    return std::abs(camera->WorldToScreen(place + up).y - camera->WorldToScreen(place).y);
}

}

void WorldLabel::Fields(FieldVisitor& field) {
    Renderer::Fields(field);
    TextFields(field);
}

void WorldLabel::SetColor(const Color& newColor) {
    if (std::exchange(color, newColor) != newColor) MarkChanged();
}

Rectangle WorldLabel::Box() const {
    const Rectangle rect = Object().LocalRect();
    return {rect.min / Scale, rect.size / Scale};
}

void WorldLabel::Draw(DrawList& list, DrawState state) {
    const mat4& place = Object().World();
    const float height = glm::length(vec3(place[1]));
    if (height <= 0 || glm::length(vec3(place[0])) <= 0) return;
    const float usual = PixelsPerWorldUnit(list.camera, Object().Position()) * Scale;
    const bool hasNewPixels = shapePixels.Update(usual * height, usual);
    if (isStale || hasNewPixels || state != shapeState || !shape.IsWhole()) {
        shapeState = state;
        Write(shape.Begin(), state, shapePixels.Get());
        shape.End();
        isStale = false;
    }
    shape.AppendTo(list, glm::scale(place, vec3(Scale)), Color(), state.clip, state.shade);
}

Bounds WorldLabel::WorldBounds() const {
    const vec2 size = PreferredSize(Object().HasRect() ? Box().size.x : Unlimited) * Scale;
    const vec2 half = glm::max(size, Object().LocalRect().size) * 0.5f;
    const vec2 centre = Object().LocalRect().Centre();
    Bounds bounds{vec3(std::numeric_limits<float>::max()), vec3(std::numeric_limits<float>::lowest())};
    for (const vec2 corner : {vec2(-1, -1), vec2(-1, 1), vec2(1, 1), vec2(1, -1)}) {
        // An aligned text may lie wholly on one side of its object.
        const vec3 point = Object().ToWorld(vec3(centre + corner * half * 2.0f, 0));
        bounds.min = glm::min(bounds.min, point);
        bounds.max = glm::max(bounds.max, point);
    }
    return bounds;
}

bool WorldLabel::ToLabel(vec2 screenPoint, vec2& local) const {
    const Camera* camera = Camera::Main();
    if (!camera) return false;
    // Where the finger's ray meets the plane of the text.
    const Ray ray = camera->ScreenToRay(screenPoint);
    const vec3 origin = Object().ToLocal(ray.origin);
    const vec3 direction = Object().ToLocal(ray.origin + ray.direction) - origin;
    if (direction.z == 0) return false;
    local = vec2(origin - direction * (origin.z / direction.z)) / Scale;
    return true;
}

}
