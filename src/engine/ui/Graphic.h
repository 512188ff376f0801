#pragma once
#include "engine/objects/Component.h"
#include "engine/objects/routines/Tween.h"
#include "engine/ui/KeptShape.h"

namespace engine {

class Canvas;

/// Anything that a canvas shows. By itself it fills its rectangle with its colour; others override `Fill`.
class Graphic : public Component, public Tintable, public Shadable {
public:
    /// Nothing for the plain sprite shader.
    Asset<Material> material;
    /// Values of this graphic alone, over those of its material.
    Properties properties;
    /// Whether a finger on it belongs to it. Otherwise the touch goes to what lies beneath.
    bool catchesTouches = true;

    Color GetColor() const override { return color; }
    void SetColor(const Color& newColor) override { color = newColor; }

    /// Fades to a tint that multiplies the colour, in real time: how buttons show their state.
    void FadeTint(const Color& tint, float seconds);
    /// The tint as of now.
    Color Tint() const;

    /// The shape is made anew when it is next drawn. Size changes do this by themselves.
    void Redraw() { isStale = true; }

    /// The nearest one around it, nothing without one.
    Canvas* FindCanvas() const;
    /// Whether a point in the units of the rectangle belongs to it.
    virtual bool Covers(vec2 point) const;

    void Fields(FieldVisitor& field) override;

protected:
    /// Adds the triangles, in the units of the rectangle and relative to its pivot, white where the colour is
    /// to show. `state` holds material and overrides; the graphic adds its texture. `pixelsPerUnit` is for
    /// those who depend on it.
    virtual void Fill(DrawList& list, DrawState state, float pixelsPerUnit);
    /// Whether the shape depends on how many pixels a unit takes.
    virtual bool DependsOnPixels() const { return false; }

    /// What its white triangles are multiplied by.
    virtual Color PaintColor() const { return color; }

    Color color;

private:
    friend class CanvasPainter;
    const KeptShape& Shape(float pixelsPerUnit, float usualPixels);
    void Modify(DrawList& made);
    /// Whether there is nothing to draw, whatever its surroundings are.
    bool IsTransparent() const;
    /// Whether it depends on pixels and can be put on whole ones, since it does not move.
    bool RestsAt(vec3 place);

    KeptShape shape;
    bool isStale = true;
    /// What the shape was made for.
    Rectangle shapeRect;
    const Material* shapeMaterial = nullptr;
    const Properties* shapeProperties = nullptr;
    /// Only modified shapes have the graphic's colour in them.
    bool isModified = false;
    Color shapeColor;
    SteadyPixels shapePixels;
    vec3 lastPlace{0};

    struct Fade {
        Color from;
        Color to;
        double start = 0;
        float seconds = 0;
    };
    Fade fade;
};

}
