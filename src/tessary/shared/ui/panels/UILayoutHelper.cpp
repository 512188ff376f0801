#include "tessary/shared/ui/panels/UILayoutHelper.h"

#include "engine/ui/layout/Layout.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<UILayoutHelper> registered{"UILayoutHelper"};
const engine::Registered<UILayoutHelperController> registeredController{"UILayoutHelperController"};

void SetSizeDelta(SceneObject& object, vec2 size) {
    engine::RectPlacement placement = object.Placement();
    placement.sizeDelta = size;
    object.SetPlacement(placement);
}
}

void UILayoutHelper::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rectTransform", rectTransform);
    field("transformToFollow", transformToFollow);
}

void UILayoutHelper::TryUpdateRectTransform() {
    if (!rectTransform || !transformToFollow) return;
    const vec2 scale(transformToFollow->LocalScale());
    const bool isActive = transformToFollow->IsActive();
    if (engine::AreSame(scale, transformScale) && isActive == isTransformActive) return;

    SetSizeDelta(*rectTransform, isActive ? scale * transformToFollow->Placement().sizeDelta : vec2(0));
    transformScale = scale;
    isTransformActive = isActive;
    OnScaleUpdated();
}

void UILayoutHelperController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("rectTransform", rectTransform);
    field("helpers", helpers);
}

void UILayoutHelperController::OnEnable() {
    for (const auto& helper : helpers)
        Listen(helper->OnScaleUpdated, &UILayoutHelperController::UpdateRectTransform);
}

void UILayoutHelperController::UpdateRectTransform() {
    engine::Layout::Rebuild(*rectTransform);
}

}
