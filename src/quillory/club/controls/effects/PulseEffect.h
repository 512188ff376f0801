#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// An element that beats: it grows beyond its scale and shrinks below it.
class Beating : public engine::Component {
public:
    bool Active() const { return scaling.IsRunning(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    Beating(float scaleUpTimer, float scaleDownTimer)
        : scaleUpTimer(scaleUpTimer), scaleDownTimer(scaleDownTimer) {}

    void OnEnable() override { Object().SetLocalScale(initialScale); }
    void OnDisable() override;

    engine::vec3 maxScaleOffset{0.05f, 0.05f, 0};
    engine::vec3 minScaleOffset{0.05f, 0.05f, 0};
    float scaleUpTimer;
    float scaleDownTimer;
    engine::vec3 initialScale{1};
    engine::TweenSlot scaling;
};

/// Beats for as long as it is wanted.
class LoopingPulseEffect : public Beating {
public:
    LoopingPulseEffect() : Beating(0.3f, 0.2f) {}

    void DoLoopingPulseEffect();
    void DoScaleLoop() { DoLoopingPulseEffect(); }
    /// Leaves the scale where it is.
    void Cancel();
    /// Lets the element come to rest.
    void Stop();
    /// Starts nothing.
    void Setup(engine::vec3 newMaxScaleOffset, engine::vec3 newMinScaleOffset, float newScaleUpTimer,
               float newScaleDownTimer, engine::vec3 newInitialScale);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Routine Loop();

    bool startOnEnable = false;
    engine::RoutineHandle loop;
};

/// Beats once when it is told to.
class PulseEffect : public Beating {
public:
    PulseEffect() : Beating(0.1f, 0.1f) {}

    /// Does nothing while a beat is under way. A looping pulse of the same element ends.
    void DoPulseEffect();

    float ScaleUpTimer() const { return scaleUpTimer; }
    float ScaleDownTimer() const { return scaleDownTimer; }
    float ResetScaleTimer() const { return resetScaleTimer; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

private:
    Routine Pulse();

    float resetScaleTimer = 0.1f;
    Ref<LoopingPulseEffect> loopingPulseEffect;
};

}
