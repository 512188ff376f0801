#pragma once
#include "engine/ui/pointer/PointerEvents.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Shrinks an element of a button while a finger is on the button.
class ClickScaleAnimation : public engine::Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    void OnPointerDown(const engine::PointerEvent&) override { isClicked = true; }
    void OnPointerUp(const engine::PointerEvent&) override { isClicked = false; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override { isClicked = false; }
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> target;
    engine::vec3 clickedScale{0.9f, 0.9f, 1};
    float clickTime = 0.25f;
    bool isClicked = false;
    float clickTimer = 0;
};

}
