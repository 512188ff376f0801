#pragma once
#include "quillory/base/touch/IDraggable.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Dollhouse {

/// A prop that the child can move.
class DraggableBackgroundItemBase : public Component, public Quillory::IDraggable {
public:
    bool IsBeingDragged() const { return isBeingDragged; }

    bool CanDrag() const override { return true; }
    void OnDragStart(vec3 touchPos) override;
    void OnDragContinue(vec3 touchPos, engine::TouchPhase phase) override;
    void OnDragEnd(vec3) override { isBeingDragged = false; }
    /// It goes back to where it was.
    void OnDragCanceled(vec3 touchPos) override;
    SceneObject& GetTransform() const override { return Object(); }

protected:
    virtual void SetPosition(vec3 position) = 0;

private:
    bool isBeingDragged = false;
    vec3 dragStart{0};
    vec3 dragOffset{0};
};

/// One that slides to the left and to the right, and leans as it goes.
class HorizontalyDraggableItem : public DraggableBackgroundItemBase {
public:
    void OnDragStart(vec3 touchPos) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;
    void SetPosition(vec3 position) override;

private:
    float LimitX(float x) const;
    float TargetAngle(float speed) const;

    /// The limits are measured from its parent.
    bool isLocalPos = false;
    float minPosX = 0;
    float maxPosX = 0;
    bool rotate = false;
    /// Degrees, at the greatest speed.
    float angle = 0;
    // Units a second.
    float minSpeed = 0;
    float maxSpeed = 1;
    float smoothTime = 0.1f;
    /// When a finger takes it.
    Asset<engine::AudioClip> takenSfx;

    vec3 initPos{0};
    float previousX = 0;
    float currAngle = 0;
};

}
