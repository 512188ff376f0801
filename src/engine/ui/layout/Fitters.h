#pragma once
#include "engine/ui/layout/Layout.h"

namespace engine {

/// Gives its object the width or height that its text, its sprite or the layout of its children prefers.
class ContentFitter : public LayoutController {
public:
    bool fitsWidth = false;
    bool fitsHeight = false;

    /// Whether an object takes its length along an axis from its content.
    static bool Fits(const SceneObject& object, int axis);

    bool Arrange(int axis, bool isForced) override;
    void Fields(FieldVisitor& field) override;
};

/// Makes its object as large as it fits into its parent with a fixed ratio of width to height, in the middle.
class AspectFitter : public LayoutController {
public:
    float ratio = 1;

    bool Arrange(int axis, bool isForced) override;
    void Fields(FieldVisitor& field) override;
};

}
