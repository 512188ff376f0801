#include "engine/ui/layout/Fitters.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/layout/LayoutElement.h"

namespace engine {

namespace {
const Registered<ContentFitter> registeredContentFitter{"ContentFitter"};
const Registered<AspectFitter> registeredAspectFitter{"AspectFitter"};
}

void ContentFitter::Fields(FieldVisitor& field) {
    LayoutController::Fields(field);
    field("fitsWidth", fitsWidth);
    field("fitsHeight", fitsHeight);
}

bool ContentFitter::Fits(const SceneObject& object, int axis) {
    const auto* fitter = object.Find<ContentFitter>();
    return fitter && fitter->IsEnabled() && (axis == 0 ? fitter->fitsWidth : fitter->fitsHeight);
}

bool ContentFitter::Arrange(int axis, bool) {
    if (!(axis == 0 ? fitsWidth : fitsHeight)) return false;
    vec2 size = Object().LocalRect().size;
    const float wanted = PreferredLength(Object(), axis);
    if (std::abs(size[axis] - wanted) < 1e-3f) return false;
    size[axis] = wanted;
    Object().SetRectSize(size);
    return true;
}

void AspectFitter::Fields(FieldVisitor& field) {
    LayoutController::Fields(field);
    field("ratio", ratio);
}

bool AspectFitter::Arrange(int, bool) {
    const SceneObject* parent = Object().Parent();
    if (!parent || ratio <= 0) return false;
    const vec2 room = parent->LocalRect().size;
    const vec2 size{std::min(room.x, room.y * ratio), std::min(room.y, room.x / ratio)};
    const RectPlacement wanted{.pivot = Object().Placement().pivot,
                               .anchoredPosition = (Object().Placement().pivot - 0.5f) * size,
                               .sizeDelta = size};
    if (Object().Placement() == wanted) return false;
    Object().SetPlacement(wanted);
    return true;
}

}
