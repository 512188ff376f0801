#pragma once
#include "engine/animation/Spline.h"
#include "engine/maths/Easing.h"

namespace engine {

/// Carries its object along a spline, once from the beginning to the end.
class SplineAnimator : public Component {
public:
    Ref<Spline> spline;
    /// Seconds for the whole way.
    float duration = 1;
    /// How it gathers and loses speed. One that swings back or bounces is nothing for a way.
    Ease ease = Ease::Linear;
    /// Whether the object also turns, its right side ahead.
    bool turns = true;
    bool playsWhenEnabled = false;

    void Play();
    void Stop() { isPlaying = false; }
    bool IsPlaying() const { return isPlaying; }

    /// How much of the way lies behind the object, 0 to 1.
    float Share() const { return Eased(ease, time); }
    /// Puts the object there at once. If it plays, it goes on from there as if it had come all the way.
    void SetShare(float share);

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void Carry();

    /// Of the duration.
    float time = 0;
    bool isPlaying = false;
};

}
