#pragma once
#include "engine/objects/Component.h"

namespace engine {

/// Arranges its object or what lies directly below it. Those around others come first, so that each finds its
/// final room.
class LayoutController : public Component {
public:
    /// Along one axis: 0 for the widths, then 1 for the heights. True when something has changed. What was
    /// placed before and would get the same place again is left where it is now, unless it `isForced`.
    virtual bool Arrange(int axis, bool isForced) = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

class Layout {
public:
    /// Gives an object and everything below it their final places and sizes before it returns. Otherwise that
    /// happens once in every frame, after the updates. Works on inactive objects, too.
    static void Rebuild(SceneObject& object);
};

}
