#pragma once
#include "engine/drawing/Camera.h"
#include "engine/maths/Maths.h"

/// What an orthographic camera sees of the world.
namespace Tessary::Shared::CameraUtils {

/// Half the width and half the height. Nothing, and a line in the log, for a perspective camera.
engine::vec2 Extents(const engine::Camera& camera);
engine::vec2 Extents(const engine::Camera& camera, float orthographicSize);
engine::vec2 BoundsMin(const engine::Camera& camera);
engine::vec2 BoundsMax(const engine::Camera& camera);
/// `min` is the camera's place, its centre and not its corner.
engine::Rectangle GetCameraRect(const engine::Camera& camera);

}
