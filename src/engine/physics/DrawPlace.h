#pragma once
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

/// Where an object lies in the order of drawing, as the child sees it: before a tap can choose between two
/// things, they have to be told apart.
class DrawPlace {
public:
    explicit DrawPlace(const SceneObject& object);

    /// By sorting groups from the outside in, then by order, then by depth. What draws nothing lies where
    /// the nearest object above it is drawn, and behind everything when there is none.
    bool IsInFrontOf(const DrawPlace& other) const;

private:
    struct Level {
        int order;
        float depth;
    };
    /// From the outermost group to the object's own part.
    std::vector<Level> levels;
    float depth;
    bool isDrawn = false;
};

}
