#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Whether an element of a canvas over the screen can be seen.
class RendererExtensions {
public:
    /// 0 to 4.
    static int CountCornersVisibleFrom(const engine::SceneObject& element);
    static bool IsFullyVisible(const engine::SceneObject& element);
    /// At least a corner of it. One that is larger than the screen on all sides doesn't count.
    static bool IsPartiallyVisible(const engine::SceneObject& element);
};

}
