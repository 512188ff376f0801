#include "tessary/shared/maths/CameraUtils.h"

#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"

namespace Tessary::Shared::CameraUtils {

using engine::vec2;

vec2 Extents(const engine::Camera& camera) {
    return Extents(camera, camera.size);
}

vec2 Extents(const engine::Camera& camera, float orthographicSize) {
    if (!camera.isOrthographic) {
        engine::Log::Error("Camera is not orthographic!", camera.Object().Path());
        return vec2(0);
    }
    return {orthographicSize * engine::Screen::Aspect(), orthographicSize};
}

vec2 BoundsMin(const engine::Camera& camera) {
    return vec2(camera.Object().Position()) - Extents(camera);
}

vec2 BoundsMax(const engine::Camera& camera) {
    return vec2(camera.Object().Position()) + Extents(camera);
}

engine::Rectangle GetCameraRect(const engine::Camera& camera) {
    return {vec2(camera.Object().Position()), Extents(camera) * 2.0f};
}

}
