#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

/// A piece of the tray that lies elsewhere, or has another size, the larger the tray is.
class KapsControllerPart : public Component {
public:
    /// 0 at the initial values, 1 at the adjusted ones.
    virtual void TryUpdatePart(float fraction);

    void Fields(engine::FieldVisitor& field) override;

protected:
    Ref<SceneObject> rectTransform;
    vec2 initPos{0};
    vec2 adjustedPos{0};

private:
    bool changePos = false;
    bool changeScale = false;
    // Sizes of the rectangle.
    vec2 initScale{0};
    vec2 adjustedScale{0};
};

/// One that moves when the tray comes and goes.
class KapsControllerAnimatablePart : public KapsControllerPart {
public:
    /// Gives the time that it takes, without the delay.
    virtual float Animate(float delay, bool reverse) = 0;
};

/// One that slides from one place to another.
class KapsControllerMoveablePart : public KapsControllerAnimatablePart {
public:
    void TryUpdatePart(float newFraction) override;
    float Animate(float delay, bool reverse) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    void SetPosition(float newFraction);

    float moveTime = 0.25f;
    engine::Ease moveEase = engine::Ease::OutBack;
    vec2 initTargetPos{0};
    vec2 adjustedTargetPos{0};
    /// Of its way.
    float fraction = 0;
    vec2 startPos{0};
    vec2 endPos{0};
    engine::TweenSlot tweenId;
};

}
