#pragma once
#include <span>

#include "engine/drawing/LineRenderer.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class LineRenderer;
}

namespace Tessary::Shared::UI {

/// The line along which something is to be dragged.
class HintHandDragLine : public Component {
public:
    /// How much of the way it covers, 0 to 1. Who sets the points goes by it.
    float VisibilityFraction() const { return visibilityFraction; }
    void SetDragLineVisibilityFraction(float fraction) { visibilityFraction = fraction; }

    void Show(float time);
    /// Calls back once it has gone, with its points.
    void Hide(float time, Action callback = {});

    void SetPositions(std::span<const vec3> points);
    void ClearPositions();
    /// Otherwise the points count from its object, and it grows with that.
    void UseWorldSpace(bool use);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

    Ref<engine::LineRenderer> lineRenderer;

private:
    void ChangeVisibility(float to, float time, Action callback);

    float visibilityFraction = 0;
    engine::RibbonLook authoredLook;
    engine::TweenSlot visibilityTweenId;
};

/// Something that is carried along a drag. It follows the hand.
class HintHandDragItem : public Component {
public:
    virtual void Show(float time) = 0;
    virtual void Hide(float time) = 0;

protected:
    void OnWake() override { Hide(0); }
};

}
