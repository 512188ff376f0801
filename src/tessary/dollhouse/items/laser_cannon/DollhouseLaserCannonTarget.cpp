#include "tessary/dollhouse/items/laser_cannon/DollhouseLaserCannonTarget.h"

#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/effects/ParticlesVfx.h"
#include "tessary/shared/audio/AudioController.h"

using engine::Ease;
using engine::Random;
using engine::Tween;

namespace Tessary::Dollhouse {

namespace {

const engine::Registered<DollhouseLaserCannonTarget> registered{"DollhouseLaserCannonTarget"};

/// Seconds in which it appears, gives way to a finger or springs back.
constexpr float SCALE_TIME = 0.1f;

}

void LaserCannonTargetSettings::Fields(engine::FieldVisitor& field) {
    field("sprite", sprite);
    field("gradient", gradient);
}

void DollhouseLaserCannonTarget::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroup", sortingGroup);
    field("spriteRenderer", spriteRenderer);
    field("targetScale", targetScale);
    field("destroyTime", destroyTime);
    field("amplitudeYMinMax", amplitudeYMinMax);
    field("amplitudeChangeSpeed", amplitudeChangeSpeed);
    field("settingsList", settingsList);
    field("particlesVfx", particlesVfx);
    field("appearSfx", appearSfx);
}

void DollhouseLaserCannonTarget::OnWake() {
    const LaserCannonTargetSettings& settings = Random::Pick(settingsList);
    spriteRenderer->sprite = settings.sprite;
    burstColors = settings.gradient;
    initPos = Object().Position();
    amplitudeY = Random::Float(amplitudeYMinMax);
    phase = Random::Share();
}

void DollhouseLaserCannonTarget::OnUpdate() {
    phase += engine::Time::Delta() * amplitudeChangeSpeed;
    Object().SetPosition(initPos + vec3(0, std::sin(phase) * amplitudeY, 0));
}

void DollhouseLaserCannonTarget::Appear() {
    Object().SetLocalScale(0);
    scaling = Tween::Scale(Object(), vec3(targetScale), SCALE_TIME, {.easing = Ease::OutBack});
    Shared::AudioController::PlaySoundAt(appearSfx, Object());
}

void DollhouseLaserCannonTarget::OnClickStart(vec3) {
    OnClick();
    const auto springBack = [this] {
        scaling = Tween::Scale(Object(), vec3(targetScale), SCALE_TIME, {.easing = Ease::OutBack});
    };
    scaling = Tween::Scale(Object(), vec3(0.9f * targetScale), SCALE_TIME, {.onEnd = {this, springBack}});
}

void DollhouseLaserCannonTarget::DestroyTarget() {
    if (!std::exchange(canClick, false)) return;
    // The burst outlives the target.
    particlesVfx->Object().SetParent(Object().Parent());
    particlesVfx->SetSortingOrder(sortingGroup->order);
    particlesVfx->SetParticlesGradient(burstColors);
    particlesVfx->PlayVfx();
    scaling = Tween::Scale(Object(), vec3(0), destroyTime,
                           {.easing = Ease::InBack, .onEnd = {this, [this] { Object().Destroy(); }}});
}

}
