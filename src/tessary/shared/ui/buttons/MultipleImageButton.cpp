#include "tessary/shared/ui/buttons/MultipleImageButton.h"

#include "engine/ui/Graphic.h"
#include "tessary/shared/animation/AnimationsHelper.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<MultipleImageButton> registered{"MultipleImageButton"};
const engine::Registered<UIButtonScaler> registeredScaler{"UIButtonScaler"};
}

void MultipleImageButton::OnEnable() {
    if (!std::exchange(isInitialized, true))
        for (engine::Graphic* graphic : Object().FindAllInChildren<engine::Graphic>())
            targetGraphics.emplace_back(graphic);
    Button::OnEnable();
}

void MultipleImageButton::ShowState(State state, bool isInstant) {
    if (transition == Transition::None) return;
    for (const Ref<engine::Graphic>& graphic : targetGraphics)
        if (graphic) graphic->FadeTint(colors.Of(state), isInstant ? 0 : colors.fadeSeconds);
}

void UIButtonScaler::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("pressedScale", pressedScale);
}

void UIButtonScaler::OnPointerDown(const engine::PointerEvent&) {
    ScaleTo(pressedScale);
}

void UIButtonScaler::OnPointerUp(const engine::PointerEvent&) {
    ScaleTo(1);
}

void UIButtonScaler::ScaleTo(float scale) {
    AnimationsHelper::Scale(Object(), scaleTweenId, vec3(scale), 0.1f, {.easing = engine::Ease::InQuad});
}

}
