#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared::UI {

enum class UIPanelAnimationType { Move, Scale };

/// A panel that slides in from an edge of its parent, or grows in its place. On screens wider than 16:9,
/// those at the sides move further inward.
class UIPanel : public Component {
public:
    /// Whenever the place in which the panel is shown was computed anew.
    Event<> OnUpdateShownInset;

    virtual void Show(float time, float delay);
    virtual void Hide(float time, float delay);

    virtual void OnAspectChanged();
    /// For panels that arrange their content by the shape of the screen.
    virtual void OnAspectValueChanged(float aspect) {}
    /// For panels whose content was filled in later.
    void ForceOnAspectValueChanged();

    /// Slides to a share of the way: 0 is hidden, 1 is shown.
    void ChangeInset(float targetFraction, float time, float delay, engine::Ease ease);
    /// Lies so far inside the edge.
    void SetInset(float inset);
    float CalculateShownInset() const;
    void UpdateShownInset();
    void UpdateHiddenInset();
    void LerpInsetFromHiddenToShown(float fraction);
    void TryInitCanvasRect();
    /// Without time, at once and with the callback before this returns.
    void Scale(SceneObject& object, vec3 target, float time, engine::TweenOptions options);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

    engine::Edge edge = engine::Edge::Left;
    float offset = 0;
    /// How far the shape of the screen can move it inward.
    float maxInset = 100;
    /// How far beyond the edge it hides.
    float hiddenOffset = 0;
    /// From which aspect on panels at the sides move inward.
    float targetAspect = 16 / 9.0f;
    UIPanelAnimationType animationType = UIPanelAnimationType::Move;

    float hiddenInset = 0;
    float shownInset = 0;
    float currentInsetFraction = 1;
    engine::TweenSlot insetChangeTweenId;
    engine::TweenSlot scaleTweenId;
    Ref<SceneObject> rect;
    Ref<SceneObject> canvasRect;

private:
    bool IsAtSide() const { return edge == engine::Edge::Left || edge == engine::Edge::Right; }
    vec2 Size() const { return rect->LocalRect().size; }
};

}
