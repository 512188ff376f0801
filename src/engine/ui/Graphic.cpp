#include "engine/ui/Graphic.h"

#include "engine/authored/Fields.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicModifier.h"

namespace engine {

namespace {
const Registered<Graphic> registered{"Graphic"};
}

void Graphic::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("color", color);
    field("material", material);
    field("catchesTouches", catchesTouches);
}

void Graphic::FadeTint(const Color& tint, float seconds) {
    fade = {Tint(), tint, Time::UnscaledNow(), seconds};
}

Color Graphic::Tint() const {
    const double passed = Time::UnscaledNow() - fade.start;
    if (passed >= fade.seconds) return fade.to;
    return Mix(fade.from, fade.to, static_cast<float>(passed) / fade.seconds);
}

Canvas* Graphic::FindCanvas() const {
    return Object().FindInAncestors<Canvas>();
}

bool Graphic::Covers(vec2 point) const {
    return Object().LocalRect().Contains(point);
}

void Graphic::Fill(DrawList& list, DrawState state, float) {
    const Rectangle rect = Object().LocalRect();
    const vec2 max = rect.Max();
    list.AddQuad(state, {vec3(rect.min, 0), {rect.min.x, max.y, 0}, vec3(max, 0), {max.x, rect.min.y, 0}},
                 vec2(0), vec2(1), Packed(Color()));
}

bool Graphic::RestsAt(vec3 place) {
    return DependsOnPixels() && std::exchange(lastPlace, place) == place;
}

bool Graphic::IsTransparent() const {
    return PaintColor().a <= 0 && !Object().Find<GraphicModifier>();
}

void Graphic::Modify(DrawList& made) {
    isModified = false;
    for (const Component* component : Object().Components()) {
        const auto* modifier = dynamic_cast<const GraphicModifier*>(component);
        if (!modifier || !modifier->IsRunning() || modifier->IsDoomed()) continue;
        if (!std::exchange(isModified, true)) {
            shapeColor = PaintColor();
            for (Vertex& vertex : made.Vertices())
                vertex.color = Multiplied(vertex.color, Packed(shapeColor));
        }
        modifier->Modify(made);
    }
}

const KeptShape& Graphic::Shape(float pixelsPerUnit, float usualPixels) {
    if (DependsOnPixels()) isStale |= shapePixels.Update(pixelsPerUnit, usualPixels);
    const Rectangle rect = Object().LocalRect();
    const Properties* own = properties.IsEmpty() ? nullptr : &properties;
    const bool isSame = !isStale && rect.min == shapeRect.min && rect.size == shapeRect.size &&
                        material.Get() == shapeMaterial && own == shapeProperties &&
                        (!isModified || shapeColor == PaintColor()) && shape.IsWhole();
    if (isSame) return shape;

    shapeRect = rect;
    shapeMaterial = material.Get();
    shapeProperties = own;
    Guarded(Class().name, [&] {
        DrawList& made = shape.Begin();
        Fill(made, {.material = shapeMaterial, .overrides = own}, shapePixels.Get());
        Modify(made);
    });
    shape.End();
    isStale = false;
    return shape;
}

}
