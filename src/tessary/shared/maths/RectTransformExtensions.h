#pragma once
#include "engine/maths/Maths.h"

namespace engine {
class Camera;
class SceneObject;
}

/// Measures and moves rectangles of the user interface.
namespace Tessary::Shared::RectTransformExtensions {

/// How far an edge lies inside the anchor on its side; the other edges stay.
void SetLeft(engine::SceneObject& rect, float inset);
void SetRight(engine::SceneObject& rect, float inset);
void SetTop(engine::SceneObject& rect, float inset);
void SetBottom(engine::SceneObject& rect, float inset);

/// Round the object's place in the world, taken as its centre.
engine::Rectangle WorldRect(const engine::SceneObject& rect);
/// Touching edges do not overlap. With `allowInverse` rectangles of negative size count as the equal positive
/// ones.
bool Overlaps(const engine::SceneObject& a, const engine::SceneObject& b, bool allowInverse = false);

/// Of the four corners, through a camera.
int CountCornersVisibleFrom(const engine::SceneObject& rect, const engine::Camera& camera);
inline bool IsVisibleFrom(const engine::SceneObject& rect, const engine::Camera& camera) {
    return CountCornersVisibleFrom(rect, camera) > 0;
}
inline bool IsFullyVisibleFrom(const engine::SceneObject& rect, const engine::Camera& camera) {
    return CountCornersVisibleFrom(rect, camera) == 4;
}

}
