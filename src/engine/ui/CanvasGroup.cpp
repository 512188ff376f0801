#include "engine/ui/CanvasGroup.h"

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/pointer/PointerEvents.h"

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
    if (std::exchange(isInteractable, interactable) != interactable) TellAll();
}

void CanvasGroup::TellAll() const {
    for (IInteractable* below : Object().FindAllInChildren<IInteractable>()) below->OnInteractableChanged();
}

void CanvasGroup::OnEnable() {
    if (!isInteractable) TellAll();
}

void CanvasGroup::OnDisable() {
    if (!isInteractable) TellAll();
}

void CanvasGroup::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("alpha", alpha);
    field("isInteractable", isInteractable);
    field("blocksTouches", blocksTouches);
}

}
