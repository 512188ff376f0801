#pragma once
#include "engine/objects/SceneObject.h"

namespace Quillory::Subscription::UI {

/// Hangs an element into the lower or the upper left corner of its parent.
inline void AnchorToLeftEdge(engine::SceneObject& element, bool isBelow) {
    engine::RectPlacement placement = element.Placement();
    placement.anchorMin = placement.anchorMax = {0, isBelow ? 0 : 1};
    element.SetPlacement(placement);
}

}
