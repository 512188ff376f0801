#pragma once
#include "engine/maths/Maths.h"
#include "engine/objects/Component.h"

namespace engine {

/// Knows how much room its object would like to have. Axis 0 is the width, 1 the height.
class ILayoutItem {
public:
    virtual float PreferredLength(int axis) const = 0;

protected:
    ~ILayoutItem() = default;
};

/// Tells the layout around its object how large that wants to be, whatever its other components say.
class LayoutElement : public Component {
public:
    static constexpr float NoWish = -1;
    vec2 preferredSize{NoWish};

    void Fields(FieldVisitor& field) override;
};

/// By its layout element, otherwise by the largest wish of its components, otherwise as large as it is.
float PreferredLength(const SceneObject& object, int axis);

}
