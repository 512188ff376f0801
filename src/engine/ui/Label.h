#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/letters/Text.h"

namespace engine {

/// A text in a canvas.
class Label : public Graphic, public Text, public ILayoutItem {
public:
    void SetColor(const Color& newColor) override;
    /// The width of the longest line, and the height of the lines in the present width.
    float PreferredLength(int axis) const override;

    void Fields(FieldVisitor& field) override;

protected:
    void Fill(DrawList& list, DrawState state, float pixelsPerUnit) override;
    bool DependsOnPixels() const override { return true; }
    /// Its characters have colours of their own.
    Color PaintColor() const override { return {}; }

    Rectangle Box() const override;
    Color WritingColor() const override { return color; }
    void ShapeChanged() override { Redraw(); }
    bool ToLabel(vec2 screenPoint, vec2& local) const override;
};

}
