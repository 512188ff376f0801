#include "tessary/hexgame/board/special/DoubleDestroyButterflyTile.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/time/Random.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxBase.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<DoubleDestroyButterflyTile> registered{"DoubleDestroyButterflyTile"};
}

void DoubleDestroyButterflyTile::Fields(engine::FieldVisitor& field) {
    DoubleDestroyTileBase::Fields(field);
    field("animator", animator);
    field("idleAnimations", idleAnimations);
    field("impactAnimation", impactAnimation);
    field("butterflyTileObject", butterflyTileObject);
    field("butterflyRenderer", butterflyRenderer);
    field("glassOrbRenderer", glassOrbRenderer);
    field("orbSprite", orbSprite);
    field("damagedOrbSprite", damagedOrbSprite);
    field("glassVfxDelay", glassVfxDelay);
    field("glassVfx", glassVfx);
    field("butterflyVfx", butterflyVfx);
}

void DoubleDestroyButterflyTile::Preview(float rotation, std::optional<ivec3> cell) {
    DoubleDestroyTileBase::Preview(rotation, cell);
    glassOrbRenderer->sprite = orbSprite;
}

void DoubleDestroyButterflyTile::Init(TileBoard& newBoard, ivec3 cell) {
    DoubleDestroyTileBase::Init(newBoard, cell);
    glassVfx->SetSortingOrder(SortingOrderHelper::GetOrder(cell.y - 1, CellSortingOrderType::Tile));
    butterflyVfx->SetSortingOrder(SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Vfx));
    PlayIdleAnimation();
}

void DoubleDestroyButterflyTile::SetSpritesAlpha(float newAlpha) {
    DoubleDestroyTileBase::SetSpritesAlpha(newAlpha);
    butterflyRenderer->SetColor(engine::Color().WithAlpha(newAlpha));
    glassOrbRenderer->SetColor(engine::Color().WithAlpha(newAlpha));
}

void DoubleDestroyButterflyTile::PlayIdleAnimation() {
    animator->Play(engine::Random::Pick(idleAnimations));
}

void DoubleDestroyButterflyTile::OnDamageTile(Action callback) {
    PlayImpactAnimation({this, [this] { glassOrbRenderer->sprite = damagedOrbSprite; }}, {},
                        {this, [this, callback] {
                             PlayIdleAnimation();
                             callback();
                         }});
}

void DoubleDestroyButterflyTile::OnDestroyTile(Action callback) {
    // Both are still to be seen when the tile has gone.
    glassVfx->Object().SetParent(Object().Parent());
    butterflyVfx->Object().SetParent(Object().Parent());

    const auto free = [this] {
        butterflyRenderer->SetEnabled(false);
        butterflyVfx->PlayVfx({butterflyVfx, [vfx = butterflyVfx] { vfx->Object().Destroy(); }});
    };
    PlayImpactAnimation({this, free}, {glassVfx, [vfx = glassVfx] { vfx->Object().Destroy(); }},
                        {this, [this, callback] {
                             butterflyTileObject->SetActive(false);
                             callback();
                         }});
}

void DoubleDestroyButterflyTile::PlayImpactAnimation(Action onGlassVfxStart, Action onGlassVfxEnd,
                                                     Action onComplete) {
    Stop(impactCoroutine);
    impactCoroutine =
        Run(PlayImpact(std::move(onGlassVfxStart), std::move(onGlassVfxEnd), std::move(onComplete)));
}

Routine DoubleDestroyButterflyTile::PlayImpact(Action onGlassVfxStart, Action onGlassVfxEnd,
                                               Action onComplete) {
    animator->Play(impactAnimation);
    co_await Seconds(glassVfxDelay);
    glassVfx->PlayVfx(onGlassVfxEnd, onGlassVfxStart);
    co_await Seconds(animator->Length(impactAnimation) - glassVfxDelay);
    onComplete();
}

}
