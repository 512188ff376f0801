#include "engine/ui/Label.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace engine {

namespace {
const Registered<Label> registered{"Label"};
}

void Label::Fields(FieldVisitor& field) {
    Graphic::Fields(field);
    TextFields(field);
}

void Label::SetColor(const Color& newColor) {
    if (std::exchange(color, newColor) != newColor) MarkChanged();
}

float Label::PreferredLength(int axis) const {
    return axis == 0 ? PreferredSize().x : PreferredSize(Object().LocalRect().size.x).y;
}

void Label::Fill(DrawList& list, DrawState state, float pixelsPerUnit) {
    Write(list, state, pixelsPerUnit);
}

Rectangle Label::Box() const {
    return Object().LocalRect();
}

bool Label::ToLabel(vec2 screenPoint, vec2& local) const {
    const Canvas* canvas = FindCanvas();
    if (!canvas) return false;
    local = vec2(Object().ToLocal(canvas->ScreenToWorld(screenPoint)));
    return true;
}

}
