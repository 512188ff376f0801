#include "tessary/hexgame/presentation/effects/HitParticle.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/time/Time.h"
#include "engine/sound/AudioClip.h"
#include "tessary/frame/audio/AudioController.h"
#include "tessary/frame/maths/MathHelper.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/board/OccupiedColorTile.h"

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
    field("spriteSortingGroup", spriteSortingGroup);
    field("trailSortingGroup", trailSortingGroup);
    field("trailRenderer", trailRenderer);
    field("moveParticles", moveParticles);
    field("explosionParticles", explosionParticles);
    field("hitSfx", hitSfx);
}

void HitParticle::Init(Action callback, Orders orders, vec3 startPos, vec3 endPos, float yOffset, Times times) {
    Fly(std::move(callback), orders, startPos, endPos, yOffset, times);
}

void HitParticle::Move(vec3 endPos, float yOffset, float moveTime, float hideTime, Action callback, int endOrder,
                       int explosionOrder) {
    Fly(std::move(callback), {GetSortingOrder(), endOrder, explosionOrder}, Object().Position(), endPos, yOffset,
        {0, moveTime, hideTime});
}

void HitParticle::Fly(Action callback, Orders orders, vec3 startPos, vec3 endPos, float yOffset, Times times) {
    Object().SetPosition(startPos);
    destroyTimer = times.appear + times.move + times.hide;
    if (moveParticles) destroyTimer += moveParticles->settings.lifetime.max;
    isDestroyTimerEnabled = true;

    SetSortingOrder(orders.start);
    if (trailSortingGroup) trailSortingGroup->order = std::max(orders.start, orders.end);
    if (times.appear > 0) {
        const vec3 fullScale = Object().LocalScale();
        Object().SetLocalScale(0);
        Tween::Scale(Object(), fullScale, times.appear, {.easing = Ease::OutBack});
    }
    engine::After(this, times.appear, [this] {
        if (moveParticles) moveParticles->Play();
    });

    Tween::Value<float>(this, 0, 1, times.move * 0.8f,
                        {this, [this, orders](float share) {
                             if (!spriteSortingGroup) return;
                             spriteSortingGroup->order =
                                 static_cast<int>(engine::Mix(static_cast<float>(orders.start), static_cast<float>(orders.end), share));
                         }},
                        {.delay = times.appear, .easing = Ease::InSine});
    Tween::Value<float>(this, 0, 1, times.move,
                        {this, [this, startPos, endPos, yOffset](float share) {
                             Object().SetPosition(Shared::MathHelper::Parabola(startPos, endPos, yOffset, share));
                         }},
                        {.delay = times.appear, .easing = Ease::InSine, .onEnd = {this, [this, orders, callback] {
                                                                             Arrive(orders.explosion);
                                                                             callback();
                                                                         }}});
    ScaleSprite(times);
}

void HitParticle::ScaleSprite(const Times& times) {
    if (!spriteRenderer || scaleType == HitParticleScaleType::None) return;
    SceneObject& sprite = spriteRenderer->Object();
    const vec3 fullScale = sprite.LocalScale();
    if (scaleType == HitParticleScaleType::ScaleDown) {
        Tween::Scale(sprite, vec3(0), times.move + times.hide, {.delay = times.appear, .easing = Ease::InCirc});
        return;
    }
    const bool isGrowing = scaleType == HitParticleScaleType::ScaleUp;
    sprite.SetLocalScale(0);
    Tween::Scale(sprite, fullScale, isGrowing ? times.move : times.appear,
                 {.delay = isGrowing ? times.appear : 0, .easing = isGrowing ? Ease::OutCirc : Ease::OutBack});
    Tween::Fade(*spriteRenderer, 0, times.hide, {.delay = times.appear + times.move});
}

void HitParticle::Arrive(int explosionOrder) {
    if (explosionParticles) {
        SceneObject& explosion =
            engine::Instantiate(explosionParticles->Object(), nullptr, {.position = Object().Position()});
        auto* group = explosion.Find<engine::SortingGroup>();
        (group ? *group : explosion.Add<engine::SortingGroup>()).order = explosionOrder;
        explosion.SetActive(true);
    }
    Shared::AudioController::PlayRandomSound(hitSfx, false, 0, 1, true);
    if (moveParticles) moveParticles->StopEmitting();
}

void HitParticle::SetSortingOrder(int order) {
    if (spriteSortingGroup) spriteSortingGroup->order = order;
    if (trailSortingGroup) trailSortingGroup->order = order - 1;
}

int HitParticle::GetSortingOrder() const {
    const auto& group = spriteSortingGroup ? spriteSortingGroup : trailSortingGroup;
    return group ? group->order : 0;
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

vec3 HitParticle::SetSprite(const Tiles::TileBase& tile) {
    if (const auto* colorTile = dynamic_cast<const Tiles::OccupiedColorTile*>(&tile))
        SetSprite(colorTile->Icon(), colorTile->TileObject().Object().LocalScale().x);
    return tile.Object().Position();
}

void HitParticle::OnUpdate() {
    if (!isDestroyTimerEnabled) return;
    destroyTimer -= engine::Time::Delta();
    if (destroyTimer > 0) return;
    isDestroyTimerEnabled = false;
    Run(Vanish());
}

Routine HitParticle::Vanish() {
    if (moveParticles) co_await engine::Until([this] { return !moveParticles->IsPlaying(); });
    if (trailRenderer) co_await Seconds(trailRenderer->time);
    Object().Destroy();
}

}
