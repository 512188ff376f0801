#pragma once
#include "engine/maths/Maths.h"

namespace engine {

enum class Edge { Left, Right, Top, Bottom };

/// The place and size of an element of the user interface, relative to its parent's rectangle. Anchors are
/// shares of the parent (0 to 1); where they differ, the element stretches with it. `SceneObject` answers all
/// questions about the resulting rectangle for this instant.
struct RectPlacement {
    vec2 anchorMin{0.5f};
    vec2 anchorMax{0.5f};
    vec2 pivot{0.5f};
    /// From the anchors' point at the share `pivot` to the element's own pivot.
    vec2 anchoredPosition{0};
    /// Added to the distance between the anchors.
    vec2 sizeDelta{100};

    bool operator==(const RectPlacement&) const = default;
};

}
