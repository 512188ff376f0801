#include "engine/ui/widgets/Scrollbar.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace engine {

namespace {
const Registered<Scrollbar> registered{"Scrollbar"};

/// So that a finger still finds the handle of a very long list.
constexpr float ShortestHandle = 0.08f;
}

void Scrollbar::Fields(FieldVisitor& field) {
    Selectable::Fields(field);
    field("isVertical", isVertical);
    field("value", value);
    field("handle", handle);
}

void Scrollbar::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

void Scrollbar::SetValue(float newValue) {
    newValue = std::clamp(newValue, 0.0f, 1.0f);
    if (std::exchange(value, newValue) == newValue) return;
    ShowValue();
    OnChanged(value);
}

void Scrollbar::SetVisibleShare(float share) {
    share = std::clamp(share, ShortestHandle, 1.0f);
    if (handle) handle->SetActive(share < 1);
    if (std::exchange(visibleShare, share) != share) ShowValue();
}

void Scrollbar::ShowValue() const {
    if (!handle) return;
    const int axis = isVertical ? 1 : 0;
    RectPlacement placement = handle->Placement();
    placement.anchorMin[axis] = value * (1 - visibleShare);
    placement.anchorMax[axis] = placement.anchorMin[axis] + visibleShare;
    handle->SetPlacement(placement);
}

void Scrollbar::OnDrag(const PointerEvent& event) {
    const auto* canvas = Object().FindInAncestors<Canvas>();
    const int axis = isVertical ? 1 : 0;
    const float way = Object().LocalRect().size[axis] * (1 - visibleShare);
    if (!IsInteractable() || !canvas || way <= 0) return;
    const vec3 now = Object().ToLocal(canvas->ScreenToWorld(event.position));
    const vec3 before = Object().ToLocal(canvas->ScreenToWorld(event.position - event.delta));
    SetValue(value + (now[axis] - before[axis]) / way);
}

}
