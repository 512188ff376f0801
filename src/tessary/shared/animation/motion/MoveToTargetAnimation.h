#pragma once
#include "engine/maths/Easing.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// A move that scenes and templates bring along and code sets off.
class AnimationBase : public Component {
public:
    /// As authored. Gives the seconds that it takes.
    virtual float Animate(float delay, bool reverse) = 0;
    virtual void Animate(float delay, float time, bool reverse) = 0;
    virtual void Animate(float delay, float time, engine::Ease ease, int loopCount, bool reverse) = 0;
};

/// Moves its object to an authored place and back to where it woke.
class MoveToTargetAnimation : public AnimationBase {
public:
    float Animate(float delay, bool reverse) override;
    void Animate(float delay, float time, bool reverse) override;
    void Animate(float delay, float time, engine::Ease ease, int loopCount, bool reverse) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    vec3 targetLocalPosition{0};
    float moveTime = 1;
    engine::Ease moveEase = engine::Ease::Linear;
    /// Of the move on waking; -1 for ever.
    int loopCount = 1;
    bool moveOnAwake = false;
    vec3 initLocalPosition{0};
};

}
