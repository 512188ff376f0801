#include "quillory/club/controls/effects/PulseEffect.h"

using engine::Ease;
using engine::Tween;
using engine::vec3;

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<LoopingPulseEffect> registeredLoop{
    engine::Registered<LoopingPulseEffect>("LoopingPulseEffect")
        .Calls("DoLoopingPulseEffect", &LoopingPulseEffect::DoLoopingPulseEffect)
        .Calls("Stop", &LoopingPulseEffect::Stop)};
const engine::Registered<PulseEffect> registeredPulse{
    engine::Registered<PulseEffect>("PulseEffect").Calls("DoPulseEffect", &PulseEffect::DoPulseEffect)};
}

void Beating::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("maxScaleOffset", maxScaleOffset);
    field("minScaleOffset", minScaleOffset);
    field("scaleUpTimer", scaleUpTimer);
    field("scaleDownTimer", scaleDownTimer);
}

void Beating::OnDisable() {
    scaling.Cancel();
    Object().SetLocalScale(initialScale);
}

// --- again and again ---------------------------------------------------------------------------------------

void LoopingPulseEffect::Fields(engine::FieldVisitor& field) {
    Beating::Fields(field);
    field("initialScale", initialScale);
    field("startOnEnable", startOnEnable);
}

void LoopingPulseEffect::OnEnable() {
    Beating::OnEnable();
    if (startOnEnable) DoLoopingPulseEffect();
}

void LoopingPulseEffect::DoLoopingPulseEffect() {
    if (!IsRunning()) return;
    Cancel();
    loop = Run(Loop());
}

Routine LoopingPulseEffect::Loop() {
    while (true) {
        co_await (scaling = Tween::Scale(Object(), initialScale + maxScaleOffset, scaleUpTimer,
                                         {.easing = Ease::InOutSine}));
        co_await (scaling = Tween::Scale(Object(), initialScale - minScaleOffset, scaleDownTimer,
                                         {.easing = Ease::InOutSine}));
    }
}

void LoopingPulseEffect::Cancel() {
    Component::Stop(loop);
    scaling.Cancel();
}

void LoopingPulseEffect::Stop() {
    Cancel();
    scaling = Tween::Scale(Object(), initialScale, scaleUpTimer, {.easing = Ease::InOutSine});
}

void LoopingPulseEffect::Setup(vec3 newMaxScaleOffset, vec3 newMinScaleOffset, float newScaleUpTimer,
                               float newScaleDownTimer, vec3 newInitialScale) {
    maxScaleOffset = newMaxScaleOffset;
    minScaleOffset = newMinScaleOffset;
    scaleUpTimer = newScaleUpTimer;
    scaleDownTimer = newScaleDownTimer;
    initialScale = newInitialScale;
}

// --- once --------------------------------------------------------------------------------------------------

void PulseEffect::Fields(engine::FieldVisitor& field) {
    Beating::Fields(field);
    field("resetScaleTimer", resetScaleTimer);
}

void PulseEffect::OnWake() {
    initialScale = Object().LocalScale();
    loopingPulseEffect = Object().Find<LoopingPulseEffect>();
}

void PulseEffect::OnUpdate() {
    vec3 scale = Object().LocalScale();
    if (scale.z > 0) return;
    scale.z = 0.01f;
    Object().SetLocalScale(scale);
}

void PulseEffect::DoPulseEffect() {
    if (!IsRunning() || Active()) return;
    if (loopingPulseEffect) loopingPulseEffect->Cancel();
    Run(Pulse());
}

Routine PulseEffect::Pulse() {
    const auto to = [this](vec3 scale, float time) {
        return scaling = Tween::Scale(Object(), scale, time, {.easing = Ease::InOutQuad});
    };
    co_await to(initialScale + maxScaleOffset, scaleUpTimer);
    co_await to(initialScale - minScaleOffset, scaleDownTimer);
    co_await to(initialScale, resetScaleTimer);
}

}
