#include "tessary/shared/ui/screen/AspectChangeListener.h"

#include <algorithm>

#include "engine/drawing/Screen.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<AspectChangeListener> registered{"AspectChangeListener"};
const engine::Registered<ScaleBasedOnAspect> registeredScale{"ScaleBasedOnAspect"};
const engine::Registered<MoveAndScaleBasedOnAspect> registeredMove{"MoveAndScaleBasedOnAspect"};
}

// --- AspectChangeListener ----------------------------------------------------------------------------------

void AspectChangeListener::OnWake() {
    if (listener) {
        Object().Destroy();
        return;
    }
    listener = this;
    if (!Object().Parent()) Object().SetPersistent();
}

float AspectChangeListener::Aspect() {
    if (!listener) return engine::Screen::Aspect();
    const vec2 size = listener->Object().LocalRect().size;
    return size.x / size.y;
}

void AspectChangeListener::OnRectChanged() {
    if (listener != this) return;
    OnAspectChanged();
    OnAspectValueChanged(Aspect());
}

// --- ScaleBasedOnAspect ------------------------------------------------------------------------------------

void ScaleBasedOnAspect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("minAspect", minAspect);
    field("targetAspect", targetAspect);
    field("minMaxScale", minMaxScale);
}

void ScaleBasedOnAspect::OnWake() {
    const vec3 scale = Object().LocalScale();
    if (scale.x != 0 && scale.y != 0) initScaleAspect = scale.x / scale.y;
}

void ScaleBasedOnAspect::OnEnable() {
    Listen(AspectChangeListener::OnAspectValueChanged, &ScaleBasedOnAspect::OnAspectChanged);
}

void ScaleBasedOnAspect::OnStart() {
    OnAspectChanged(AspectChangeListener::Aspect());
}

void ScaleBasedOnAspect::OnAspectChanged(float aspect) {
    Apply(std::clamp(Fraction(aspect), 0.0f, 1.0f));
}

float ScaleBasedOnAspect::Fraction(float aspect) const {
    if (targetAspect <= minAspect) return aspect < targetAspect ? 0 : 1;
    return (std::clamp(aspect, minAspect, targetAspect) - minAspect) / (targetAspect - minAspect);
}

void ScaleBasedOnAspect::Apply(float fraction) {
    const float scale = engine::Mix(minMaxScale.x, minMaxScale.y, fraction);
    Object().SetLocalScale(vec3(scale, scale / initScaleAspect, Object().LocalScale().z));
}

// --- MoveAndScaleBasedOnAspect -----------------------------------------------------------------------------

void MoveAndScaleBasedOnAspect::Fields(engine::FieldVisitor& field) {
    ScaleBasedOnAspect::Fields(field);
    field("targetPos", targetPos);
    field("otherPos", otherPos);
    field("localPos", localPos);
    field("useFractionCurve", useFractionCurve);
    field("fractionCurve", fractionCurve);
}

float MoveAndScaleBasedOnAspect::Fraction(float aspect) const {
    const float fraction = ScaleBasedOnAspect::Fraction(aspect);
    return useFractionCurve ? fractionCurve.At(fraction) : fraction;
}

void MoveAndScaleBasedOnAspect::Apply(float fraction) {
    ScaleBasedOnAspect::Apply(fraction);
    const vec3 place = engine::Mix(otherPos, targetPos, fraction);
    if (localPos) {
        Object().SetLocalPosition(place);
    } else {
        Object().SetPosition(place);
    }
}

}
