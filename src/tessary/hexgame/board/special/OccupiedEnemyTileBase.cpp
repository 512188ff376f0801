#include "tessary/hexgame/board/special/OccupiedEnemyTileBase.h"

#include "engine/drawing/SortingGroup.h"
#include "engine/drawing/Sprite.h"
#include "engine/time/Time.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxBase.h"
#include "tessary/effects/VfxSet.h"
#include "tessary/hexgame/board/special/HeartsController.h"
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/effects/HitParticle.h"

namespace Tessary::HexGame::Tiles {

namespace {

/// Thrown out of an introduction's waits when the player has seen enough.
struct IntroductionSkipped {};

/// World units to a side within which somebody stands straight ahead.
constexpr float NEUTRAL_OFFSET = 0.5f;

}

void OccupiedEnemyTileBase::Fields(engine::FieldVisitor& field) {
    OccupiedTileBase::Fields(field);
    field("enemyType", enemyType);
    field("enemyTargetSelectionColor", enemyTargetSelectionColor);
    field("icon", icon);
    field("sortingGroup", sortingGroup);
    field("heartsController", heartsController);
    field("destroyParticles", destroyParticles);
    field("vfxSet", vfxSet);
    field("introductionWorldPos", introductionWorldPos);
    field("hitParticlePrefab", hitParticlePrefab);
    field("hitParticleSpawnPos", hitParticleSpawnPos);
    field("hitParticleAppearTime", hitParticleAppearTime);
    field("hitParticleYOffset", hitParticleYOffset);
}

TileTraits OccupiedEnemyTileBase::InitTraits() const {
    return {.kind = TileKind::Enemy, .lives = heartsController->HeartsCount(), .enemy = enemyType};
}

void OccupiedEnemyTileBase::Init(TileBoard& newBoard, ivec3 cell) {
    OccupiedTileBase::Init(newBoard, cell);
    heartsController->InitHearts();
    heartsController->Hide(0);
}

void OccupiedEnemyTileBase::SetSpritesAlpha(float newAlpha) {
    OccupiedTileBase::SetSpritesAlpha(newAlpha);
    heartsController->SetSpritesAlpha(newAlpha);
}

void OccupiedEnemyTileBase::FinishAnimating(Action callback) {
    OccupiedTileBase::FinishAnimating(std::move(callback));
    if (showHearts) heartsController->Show(HEARTS_TIME);
}

void OccupiedEnemyTileBase::Tickle() {
    OccupiedTileBase::Tickle();
    heartsController->Beckon();
    Tease();
}

void OccupiedEnemyTileBase::DamageTile(TileCallback onDamaged, TileCallback onDestroyed) {
    heartsController->TryRemoveHeart();
    const auto destroyed = [this, onDestroyed](TileBase* tile) {
        onDestroyed(tile);
        PlayDestroyParticles();
        UnmarkTile();
    };
    OccupiedTileBase::DamageTile(std::move(onDamaged), {this, destroyed});
}

void OccupiedEnemyTileBase::PlayDestroyParticles() {
    if (!destroyParticles) return;
    destroyParticles->Object().SetParent(Object().Parent());
    destroyParticles->SetSortingOrder(SortingOrderHelper::GetOrder(Cell().y - 1, CellSortingOrderType::Tile));
    destroyParticles->PlayVfx({destroyParticles, [vfx = destroyParticles] { vfx->Object().Destroy(); }});
}

Shared::Direction OccupiedEnemyTileBase::DirectionTo(ivec3 cell) const {
    return Board().GetDirection(Cell(), cell, NEUTRAL_OFFSET);
}

void OccupiedEnemyTileBase::MarkTile(TileBase& tile, float time) {
    markedTile = tile;
    tile.ShowEnemyTarget(enemyTargetSelectionColor, time);
}

void OccupiedEnemyTileBase::UnmarkTile() {
    if (markedTile) std::exchange(markedTile, nullptr)->HideEnemyTarget(ENEMY_TARGET_HIDE_TIME);
}

HitParticle& OccupiedEnemyTileBase::InstantiateHitParticle() const {
    return engine::Instantiate(*hitParticlePrefab, Object().Parent()->Parent(),
                               {.position = hitParticleSpawnPos->Position()});
}

SceneObject& OccupiedEnemyTileBase::Character() const {
    return sortingGroup->Object();
}

void OccupiedEnemyTileBase::OnDestroy() {
    OccupiedTileBase::OnDestroy();
    // Before and during its introduction, the character is not on its tile.
    if (sortingGroup && !Character().IsBelow(Object())) Character().Destroy();
}

// --- introduction ------------------------------------------------------------------------------------------

void OccupiedEnemyTileBase::PrepareForIntroductionAnimation() {
    showHearts = false;
    initLocalPos = Character().LocalPosition();
    initSortingOrder = sortingGroup->order;
    sortingGroup->order = SortingOrderHelper::GetUIOrder();
    Character().SetParent(nullptr);
    Character().SetPosition(introductionWorldPos);
    Character().SetActive(false);
}

void OccupiedEnemyTileBase::PlayIntroductionAnimation(Action callback,
                                                      std::function<bool()> onSkipIntroduction) {
    introductionCallback = std::move(callback);
    isSkipped = std::move(onSkipIntroduction);
    Run(PlayIntroduction());
}

Routine OccupiedEnemyTileBase::PlayIntroduction() {
    try {
        co_await Introduce();
    } catch (const IntroductionSkipped&) {
    }
    isSkipped = {};
    ReturnToTile();
    showHearts = true;
    heartsController->Show(HEARTS_TIME);
    PlayIdle();
    std::exchange(introductionCallback, {})();
}

void OccupiedEnemyTileBase::ReturnToTile() {
    Character().SetActive(true);
    Character().SetParent(&Object());
    Character().SetLocalPosition(initLocalPos);
    sortingGroup->order = initSortingOrder;
}

Routine OccupiedEnemyTileBase::WaitUntil(std::function<bool()> isOver) {
    while (!isOver()) {
        if (isSkipped && isSkipped()) throw IntroductionSkipped();
        co_await engine::NextFrame;
    }
}

Routine OccupiedEnemyTileBase::Delay(float time) {
    return WaitUntil([end = engine::Time::Now() + time] { return engine::Time::HasCome(end); });
}

}
