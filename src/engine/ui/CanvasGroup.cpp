#include "engine/ui/CanvasGroup.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

namespace {
const Registered<CanvasGroup> registered{"CanvasGroup"};
}

bool CanvasGroup::AllowInput(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        const auto* group = at->Find<CanvasGroup>();
        if (group && group->IsEnabled() && !group->isInteractable) return false;
    }
    return true;
}

void CanvasGroup::SetInteractable(bool interactable) {
    if (std::exchange(isInteractable, interactable) != interactable) ShowStates();
}

void CanvasGroup::ShowStates() const {
    for (Selectable* widget : Object().FindAllInChildren<Selectable>()) widget->RefreshState();
}

void CanvasGroup::OnEnable() {
    if (!isInteractable) ShowStates();
}

void CanvasGroup::OnDisable() {
    if (!isInteractable) ShowStates();
}

void CanvasGroup::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("alpha", alpha);
    field("isInteractable", isInteractable);
    field("blocksTouches", blocksTouches);
}

}
