#pragma once
#include "engine/drawing/DrawList.h"
#include "engine/objects/Component.h"

namespace engine {

/// Changes the shape of the graphic on its object. Several act one after the other, in their order on the
/// object.
class GraphicModifier : public Component {
public:
    /// The triangles as the graphic has made them, in its own units and colours.
    virtual void Modify(DrawList& shape) const = 0;

protected:
    /// To be called when it would make something else of them.
    void Redraw();
    void OnEnable() override { Redraw(); }
    void OnDisable() override { Redraw(); }
};

/// Colours a graphic from corner to corner, in place of its own colour.
class CornerGradient : public GraphicModifier {
public:
    void Modify(DrawList& shape) const override;
    void Fields(FieldVisitor& field) override;

private:
    Color topLeft;
    Color topRight;
    Color bottomLeft;
    Color bottomRight;
};

/// Surrounds what the graphic shows with a line of one colour. It fades with the graphic.
class Outline : public GraphicModifier {
public:
    void Modify(DrawList& shape) const override;
    void Fields(FieldVisitor& field) override;

private:
    Color color{0, 0, 0, 1};
    /// In units of the canvas.
    float width = 2;
};

}
