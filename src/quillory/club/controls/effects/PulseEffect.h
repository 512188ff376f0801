#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Beats for as long as it is wanted.
class LoopingPulseEffect : public engine::Component {
public:
    void DoLoopingPulseEffect();
    void DoScaleLoop() { DoLoopingPulseEffect(); }
    /// Leaves the scale where it is.
    void Cancel();
    /// Lets the element come to rest.
    void Stop();
    /// Starts nothing.
    void Setup(engine::vec3 newMaxScaleOffset, engine::vec3 newMinScaleOffset, float newScaleUpTimer,
               float newScaleDownTimer, engine::vec3 newInitialScale);
    bool Active() const { return scaling.IsRunning(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine Loop();

    engine::vec3 maxScaleOffset{0.05f, 0.05f, 0};
    engine::vec3 minScaleOffset{0.05f, 0.05f, 0};
    float scaleUpTimer = 0.3f;
    float scaleDownTimer = 0.2f;
    engine::vec3 initialScale{1};
    bool startOnEnable = false;
    engine::TweenSlot scaling;
    engine::RoutineHandle loop;
};

/// Beats once when it is told to.
class PulseEffect : public engine::Component {
public:
    /// Does nothing while a beat is under way. A looping pulse of the same element ends.
    void DoPulseEffect();
    bool Active() const { return scaling.IsRunning(); }

    float ScaleUpTimer() const { return scaleUpTimer; }
    float ScaleDownTimer() const { return scaleDownTimer; }
    float ResetScaleTimer() const { return resetScaleTimer; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    Routine Pulse();

    engine::vec3 maxScaleOffset{0.05f, 0.05f, 0};
    engine::vec3 minScaleOffset{0.05f, 0.05f, 0};
    float scaleUpTimer = 0.1f;
    float scaleDownTimer = 0.1f;
    float resetScaleTimer = 0.1f;
    engine::vec3 initialScale{1};
    engine::TweenSlot scaling;
    Ref<LoopingPulseEffect> loopingPulseEffect;
};

}
