#include "engine/ui/widgets/Selectable.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/pointer/Pointer.h"

namespace engine {

Color Selectable::Colors::Of(State state) const {
    switch (state) {
        case State::Normal:
            return normal;
        case State::Pressed:
            return pressed;
        case State::Selected:
            return selected;
        case State::Disabled:
            return disabled;
    }
    return Color();
}

void Selectable::Colors::Fields(FieldVisitor& field) {
    field("normal", normal);
    field("pressed", pressed);
    field("selected", selected);
    field("disabled", disabled);
    field("fadeSeconds", fadeSeconds);
}

void Selectable::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("isInteractable", isInteractable);
    field("colors", colors);
    field("transition", transition);
    field("target", target);
}

void Selectable::OnWake() {
    if (!target) target = Object().Find<Graphic>();
}

void Selectable::OnEnable() {
    RefreshState(true);
}

void Selectable::OnDisable() {
    isPressed = false;
    if (Pointer::Selected() == &Object()) Pointer::Select(nullptr);
    isSelected = false;
}

bool Selectable::IsInteractable() const {
    return isInteractable && CanvasGroup::AllowInput(Object());
}

void Selectable::SetInteractable(bool interactable) {
    isInteractable = interactable;
    RefreshState();
}

Selectable::State Selectable::GetState() const {
    if (!IsInteractable()) return State::Disabled;
    return isPressed ? State::Pressed : isSelected ? State::Selected : State::Normal;
}

void Selectable::RefreshState(bool isInstant) {
    if (IsRunning()) ShowState(GetState(), isInstant);
}

void Selectable::ShowState(State state, bool isInstant) {
    if (transition == Transition::Tint && target)
        target->FadeTint(colors.Of(state), isInstant ? 0 : colors.fadeSeconds);
}

void Selectable::OnPointerDown(const PointerEvent&) {
    isPressed = true;
    RefreshState();
}

void Selectable::OnPointerUp(const PointerEvent&) {
    isPressed = false;
    RefreshState();
}

void Selectable::OnSelected() {
    isSelected = true;
    RefreshState();
}

void Selectable::OnDeselected() {
    isSelected = false;
    RefreshState();
}

}
