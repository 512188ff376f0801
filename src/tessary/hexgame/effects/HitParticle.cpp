#include "tessary/hexgame/effects/HitParticle.h"

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/maths/MathHelper.h"

namespace Tessary::HexGame {

using engine::Ease;
using engine::Tween;

namespace {
const engine::Registered<HitParticle> registered{"HitParticle"};
}

void HitParticle::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("spriteRenderer", spriteRenderer);
    field("scaleType", scaleType);
    field("scaleEase", scaleEase);
    field("spriteSortingGroup", spriteSortingGroup);
    field("trailSortingGroup", trailSortingGroup);
    field("trailRenderer", trailRenderer);
    field("moveParticles", moveParticles);
    field("explosionParticles", explosionParticles);
    field("hitSfx", hitSfx);
    field("setRandomColor", setRandomColor);
    field("randomColorGradient", randomColorGradient);
    field("isMovementEnabled", isMovementEnabled);
}

// --- flight ------------------------------------------------------------------------------------------------

void HitParticle::Init(Action callback, Orders orders, Way way, Times times) {
    const auto move = [this, way](float fraction) {
        MoveParabola(way.start, way.end, way.yOffset, fraction);
    };
    Init(times, {this, move}, std::move(callback), orders);
}

void HitParticle::Init(Times times, engine::Callback<float> onMoveUpdate, Action onMoveCompleted,
                       Orders orders) {
    onMoveUpdate(0);
    SetDestroyTime(times.appear + times.move + times.hide +
                   (moveParticles ? moveParticles->settings.lifetime.max : 0));
    isDestroyTimerEnabled = true;

    SetSpriteSortingOrder(orders.start);
    SetTrailSortingOrder(std::max(orders.start, orders.end));
    Object().SetLocalScale(0);
    Tween::Scale(Object(), vec3(1), times.appear,
                 {.easing = Ease::OutBack, .onEnd = {this, &HitParticle::PlayParticles}});
    const auto sort = [this](float order) { SetSpriteSortingOrder(static_cast<int>(order)); };
    Tween::Value<float>(this, static_cast<float>(orders.start), static_cast<float>(orders.end),
                        times.move * 0.8f, {this, sort}, {.delay = times.appear, .easing = Ease::InSine});
    const auto arrive = [this, orders, onMoveCompleted] {
        Arrive(orders.explosion);
        onMoveCompleted();
    };
    Tween::Value<float>(this, 0, 1, times.move, std::move(onMoveUpdate),
                        {.delay = times.appear, .easing = Ease::InSine, .onEnd = {this, arrive}});
    if (trailRenderer) {
        const float time = trailRenderer->time;
        Tween::Value<float>(this, time, time / 2, times.appear, {this, &HitParticle::SetTrailTime},
                            {.delay = times.appear + times.move});
    }
    ScaleSprite(times);
    if (setRandomColor) TakeRandomColor();
}

void HitParticle::Move(vec3 endPos, float yOffset, Times times, Orders orders, Action callback) {
    Run(MoveWhenEnabled(endPos, yOffset, times, orders, std::move(callback)));
}

Routine HitParticle::MoveWhenEnabled(vec3 endPos, float yOffset, Times times, Orders orders,
                                     Action callback) {
    if (!isMovementEnabled) co_await engine::Until([this] { return isMovementEnabled; });
    orders.start = GetSortingOrder();
    Init(std::move(callback), orders, {Object().Position(), endPos, yOffset}, times);
}

void HitParticle::MoveParabola(vec3 startPos, vec3 endPos, float yOffset, float fraction) {
    Object().SetPosition(Shared::MathHelper::Parabola(startPos, endPos, yOffset, fraction));
}

void HitParticle::Arrive(int explosionOrder) {
    if (explosionParticles) {
        SceneObject& explosion =
            engine::Instantiate(explosionParticles->Object(), nullptr, {.position = Object().Position()});
        auto* group = explosion.Find<engine::SortingGroup>();
        (group ? *group : explosion.Add<engine::SortingGroup>()).order = explosionOrder;
        explosion.SetActive(true);
    }
    Shared::AudioController::PlayRandomSound(hitSfx);
    StopParticles();
}

void HitParticle::SetDestroyTime(float time) {
    destroyTime = engine::Time::Now() + time;
}

void HitParticle::OnUpdate() {
    if (!isDestroyTimerEnabled || !engine::Time::HasCome(destroyTime)) return;
    isDestroyTimerEnabled = false;
    Run(Vanish());
}

Routine HitParticle::Vanish() {
    if (moveParticles) co_await engine::Until([this] { return moveParticles->LiveCount() == 0; });
    if (trailRenderer) co_await Seconds(trailRenderer->time);
    Object().Destroy();
}

void HitParticle::OnDisable() {
    ClearTrail();
}

// --- looks -------------------------------------------------------------------------------------------------

void HitParticle::ScaleSprite(const Times& times) {
    if (!spriteRenderer || scaleType == HitParticleScaleType::None) return;
    SceneObject& sprite = spriteRenderer->Object();
    if (scaleType == HitParticleScaleType::ScaleDown) {
        Tween::Scale(sprite, vec3(0), times.move + times.hide, {.delay = times.appear, .easing = scaleEase});
        return;
    }
    const bool growsOnItsWay = scaleType == HitParticleScaleType::ScaleUp;
    const vec3 fullScale = sprite.LocalScale();
    sprite.SetLocalScale(0);
    Tween::Scale(sprite, fullScale, growsOnItsWay ? times.move : times.appear,
                 {.delay = growsOnItsWay ? times.appear : 0, .easing = scaleEase});
    Tween::Fade(*spriteRenderer, 0, times.hide, {.delay = times.appear + times.move});
}

void HitParticle::TakeRandomColor() {
    const engine::Color color = randomColorGradient.At(engine::Random::Share());
    if (spriteRenderer) spriteRenderer->SetColor(color);
    if (!trailRenderer) return;
    for (auto& key : trailRenderer->look.colors.keys) key.color = color.WithAlpha(key.color.a);
}

void HitParticle::SetSortingOrder(int order) {
    SetSpriteSortingOrder(order);
    SetTrailSortingOrder(order - 1);
}

void HitParticle::SetSpriteSortingOrder(int order) {
    if (spriteSortingGroup) spriteSortingGroup->order = order;
}

void HitParticle::SetTrailSortingOrder(int order) {
    if (trailSortingGroup) trailSortingGroup->order = order;
}

int HitParticle::GetSortingOrder() const {
    const auto& group = spriteSortingGroup ? spriteSortingGroup : trailSortingGroup;
    return group ? group->order : 0;
}

void HitParticle::SetTrailTime(float time) {
    if (trailRenderer) trailRenderer->time = time;
}

void HitParticle::ClearTrail() {
    if (trailRenderer) trailRenderer->Clear();
}

void HitParticle::PlayParticles() {
    if (moveParticles) moveParticles->Play();
}

void HitParticle::StopParticles() {
    if (moveParticles) moveParticles->StopEmitting();
}

void HitParticle::SetSprite(const engine::SpriteRenderer& original, float scaleMultiplier) {
    if (!spriteRenderer) return;
    SetSprite(original.sprite, 1);
    spriteRenderer->Object().SetLocalScale(original.Object().LocalScale() * scaleMultiplier);
    spriteRenderer->Object().SetRotation(original.Object().Rotation());
}

void HitParticle::SetSprite(Asset<engine::Sprite> sprite, float scaleMultiplier) {
    if (!spriteRenderer) return;
    spriteRenderer->sprite = std::move(sprite);
    spriteRenderer->Object().SetLocalScale(scaleMultiplier);
    spriteRenderer->Object().SetLocalRotation({1, 0, 0, 0});
}

}
