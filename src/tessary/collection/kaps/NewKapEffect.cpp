#include "tessary/collection/kaps/NewKapEffect.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/ui/CanvasGroup.h"
#include "tessary/shared/animation/motion/ShinySpriteBase.h"
#include "tessary/shared/objects/Yielder.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<NewKapEffect> registered{"NewKapEffect"};
}

void NewKapEffect::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("shinySprite", shinySprite);
    field("shineTime", shineTime);
    field("delayAfterShine", delayAfterShine);
    field("idleParticles", idleParticles);
    field("shinyParticles", shinyParticles);
    field("newKapEffectCanvasGroup", newKapEffectCanvasGroup);
}

void NewKapEffect::SetActive(bool active) {
    Object().SetActive(active);
    if (active) return;
    idleParticles->StopEmitting();
    shinyParticles->StopEmitting();
    shinySprite->CancelShine();
}

void NewKapEffect::SetTransparent(bool transparent) {
    newKapEffectCanvasGroup->SetEnabled(transparent);
}

void NewKapEffect::PlayShineAnimationLoop(float delay) {
    idleParticles->Play();
    Delay(delay, {this, [this] { Shine({this, &NewKapEffect::PlayShineAnimationLoop, delayAfterShine}); }});
}

void NewKapEffect::PlayShineAnimationOnce(float delay, Action callback) {
    idleParticles->Play();
    Delay(delay, {this, [this, callback] {
                      idleParticles->StopEmitting();
                      Shine({this, [this, callback] { Delay(delayAfterShine, callback); }});
                  }});
}

void NewKapEffect::Shine(Action onShone) {
    shinyParticles->Play();
    shinySprite->Shine(shineTime, 0, engine::Ease::InSine, std::move(onShone));
}

void NewKapEffect::Delay(float delay, Action callback) {
    if (delay <= 0 || !IsRunning()) return callback();
    Stop(delayRoutine);
    delayCallback = std::move(callback);
    delayRoutine = Run(Shared::Yielder::Delay(delay, {this, &NewKapEffect::EndDelay}));
}

void NewKapEffect::EndDelay() {
    delayRoutine = {};
    std::exchange(delayCallback, {})();
}

void NewKapEffect::OnDisable() {
    if (!delayRoutine) return;
    Stop(delayRoutine);
    EndDelay();
}

}
