#pragma once
#include "engine/objects/routines/Tween.h"
#include "engine/ui/widgets/Button.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// A plain button that shows its state on everything below it, not on one graphic alone.
class MultipleImageButton : public engine::Button {
protected:
    void OnEnable() override;
    void ShowState(State state, bool isInstant) override;

private:
    bool isInitialized = false;
    /// What was active when the button was first switched on.
    std::vector<Ref<engine::Graphic>> targetGraphics;
};

/// Lets a plain button give way under the finger.
class UIButtonScaler : public Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    void ScaleTo(float scale);

    float pressedScale = 0.9f;
    engine::TweenSlot scaleTweenId;
};

}
