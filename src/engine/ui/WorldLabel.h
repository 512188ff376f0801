#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/ui/KeptShape.h"
#include "engine/ui/letters/Text.h"

namespace engine {

/// A text in the world. Its font size is in art pixels, 100 to a unit, like that of sprites; it lies around
/// its object, and lines wrap at its rectangle if the object has one.
class WorldLabel : public Renderer, public Text {
public:
    void SetColor(const Color& newColor) override;

    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;

    void Fields(FieldVisitor& field) override;

protected:
    Rectangle Box() const override;
    Color WritingColor() const override { return color; }
    void ShapeChanged() override { isStale = true; }
    bool ToLabel(vec2 screenPoint, vec2& local) const override;

private:
    KeptShape shape;
    DrawState shapeState;
    SteadyPixels shapePixels;
    bool isStale = true;
};

}
