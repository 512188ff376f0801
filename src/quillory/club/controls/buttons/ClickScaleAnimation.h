#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Shrinks an element while a finger is on it.
class ClickScaleAnimation : public engine::Component {
public:
    /// Said by the button that owns it.
    void SetClicked(bool clicked) { isClicked = clicked; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> target;
    engine::vec3 clickedScale{0.9f, 0.9f, 1};
    float clickTime = 0.25f;
    bool isClicked = false;
    float clickTimer = 0;
};

}
