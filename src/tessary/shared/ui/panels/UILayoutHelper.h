#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

/// Takes the room in a layout that something needs which grows and shrinks.
class UILayoutHelper : public Component {
public:
    Event<> OnScaleUpdated;

    void TryUpdateRectTransform();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override { TryUpdateRectTransform(); }

private:
    Ref<SceneObject> rectTransform;
    Ref<SceneObject> transformToFollow;
    vec2 transformScale{0};
    bool isTransformActive = false;
};

/// Arranges a layout anew as soon as one of its helpers has changed.
class UILayoutHelperController : public Component {
public:
    void UpdateRectTransform();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<SceneObject> rectTransform;
    std::vector<Ref<UILayoutHelper>> helpers;
};

}
