#include "engine/ui/widgets/Slider.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace engine {

namespace {
const Registered<Slider> registered{"Slider"};
}

void Slider::Fields(FieldVisitor& field) {
    Selectable::Fields(field);
    field("minimum", minimum);
    field("maximum", maximum);
    field("value", value);
    field("takesWholeNumbers", takesWholeNumbers);
    field("fill", fill);
    field("handle", handle);
}

void Slider::OnEnable() {
    Selectable::OnEnable();
    value = Allowed(value);
    ShowValue();
}

float Slider::Allowed(float wanted) const {
    if (takesWholeNumbers) wanted = static_cast<float>(RoundToEven(wanted));
    return std::clamp(wanted, minimum, std::max(minimum, maximum));
}

void Slider::SetValue(float newValue) {
    const float before = value;
    SetWithoutNotice(newValue);
    if (value != before) OnChanged(value);
}

void Slider::SetWithoutNotice(float newValue) {
    value = Allowed(newValue);
    ShowValue();
}

void Slider::SetRange(float newMinimum, float newMaximum) {
    minimum = newMinimum;
    maximum = newMaximum;
    SetValue(value);
}

void Slider::ShowValue() const {
    const float share = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    if (fill) {
        RectPlacement placement = fill->Placement();
        placement.anchorMax.x = share;
        fill->SetPlacement(placement);
    }
    if (handle) {
        RectPlacement placement = handle->Placement();
        placement.anchorMin.x = placement.anchorMax.x = share;
        handle->SetPlacement(placement);
    }
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    TakeFrom(event);
}

void Slider::OnDrag(const PointerEvent& event) {
    TakeFrom(event);
}

void Slider::TakeFrom(const PointerEvent& event) {
    const auto* canvas = Object().FindInAncestors<Canvas>();
    if (!IsInteractable() || !canvas) return;
    const SceneObject* line = handle && handle->Parent() ? handle->Parent() : &Object();
    const Rectangle room = line->LocalRect();
    if (room.size.x <= 0) return;
    const float share = (line->ToLocal(canvas->ScreenToWorld(event.position)).x - room.min.x) / room.size.x;
    SetValue(Mix(minimum, maximum, std::clamp(share, 0.0f, 1.0f)));
}

}
