#include "tessary/hexgame/board/special/OccupiedAnnoyingAlienTile.h"

#include <memory>

#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxSet.h"
#include "tessary/hexgame/board/special/HeartsController.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/tiles/TileBlockBase.h"
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/effects/HitParticle.h"
#include "tessary/shared/animation/AnimationEventTrigger.h"
#include "tessary/shared/animation/characters/AnnoyingAlienAnimationsController.h"
#include "tessary/shared/audio/AudioController.h"
#include "tessary/shared/audio/AudioObject.h"

namespace Tessary::HexGame::Tiles {

using Shared::AlienAnim;
using Shared::Direction;

namespace {

const engine::Registered<OccupiedAnnoyingAlienTile> registered{"OccupiedAnnoyingAlienTile"};

constexpr float PARTICLE_HIDE_TIME = 0.5f;
/// The ice has grown by so much before the end of the spell.
constexpr float ICE_LEAD_TIME = 0.333333f;
/// It can freeze the last tile for ever. A child that has seen it so often is shown whom to hit.
constexpr int PATIENCE = 3;

}

void OccupiedAnnoyingAlienTile::Fields(engine::FieldVisitor& field) {
    OccupiedEnemyTileBase::Fields(field);
    field("animController", animController);
    field("alien", alien);
    field("portalSortingGroup", portalSortingGroup);
    field("introductionPortalWorldPos", introductionPortalWorldPos);
    field("mindParticlesParent", mindParticlesParent);
    field("mindParticlesSortingGroup", mindParticlesSortingGroup);
    field("mindParticles", mindParticles);
    field("mindParticlesSfx", mindParticlesSfx);
    field("mindParticlesDelay", mindParticlesDelay);
    field("portalAnimator", portalAnimator);
    field("portalAppearAnim", portalAppearAnim);
    field("portalEventTrigger", portalEventTrigger);
}

void OccupiedAnnoyingAlienTile::OnWake() {
    OccupiedEnemyTileBase::OnWake();
    initAlienScale = alien->LocalScale();
    mindParticlesParent->SetActive(false);
    Listen(portalEventTrigger->OnEventTriggered, [this] { isPortalOpen = true; });
}

void OccupiedAnnoyingAlienTile::OnDestroy() {
    StopMindParticles();
    SceneObject& portal = portalSortingGroup->Object();
    if (!portal.IsBelow(Object())) portal.Destroy();
    OccupiedEnemyTileBase::OnDestroy();
}

void OccupiedAnnoyingAlienTile::Init(TileBoard& newBoard, ivec3 cell) {
    OccupiedEnemyTileBase::Init(newBoard, cell);
    animController->Init();
    PlayIdle();
    HidePortal();
}

float OccupiedAnnoyingAlienTile::Play(AlienAnim anim, Direction direction, Action onComplete) {
    const auto entry = animController->PlayAnimation(anim, false, direction, std::move(onComplete));
    return entry ? entry->Duration() : 0;
}

void OccupiedAnnoyingAlienTile::PlayThenIdle(AlienAnim anim, Direction direction) {
    Play(anim, direction, {this, &OccupiedAnnoyingAlienTile::PlayIdle});
}

void OccupiedAnnoyingAlienTile::Tease() {
    if (animController->IsPlaying(AlienAnim::Idle))
        animController->PlayAnimation(AlienAnim::EvilExcitement, false, Direction::Neutral,
                                      {this, &OccupiedAnnoyingAlienTile::PlayIdle}, false);
}

void OccupiedAnnoyingAlienTile::PlayIdle() {
    animController->PlayAnimation(AlienAnim::Idle, true);
}

// --- attack ------------------------------------------------------------------------------------------------

bool OccupiedAnnoyingAlienTile::CanAttack() const {
    return OccupiedEnemyTileBase::CanAttack() && Board().TryGetColorTileWithNoBlock(Cell(), EnemyType());
}

bool OccupiedAnnoyingAlienTile::TryAttack(Action callback) {
    OccupiedColorTile* target = Board().TryGetColorTileWithNoBlock(Cell(), EnemyType());
    if (!target) return false;

    MarkTile(*target, ENEMY_TARGET_APPEAR_TIME);
    const ivec3 cell = target->Cell();
    const Direction direction = DirectionTo(cell);
    const float powerTime = Play(AlienAnim::SpecialPower, direction);

    HitParticle& particle = InstantiateHitParticle();
    particle.SetScaleType(HitParticleScaleType::None);
    particle.Init({},
                  {.start = SortingOrderHelper::GetOrder(Cell(), CellSortingOrderType::Vfx),
                   .end = SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Vfx),
                   .explosion = SortingOrderHelper::GetOrder(cell.y - 1, CellSortingOrderType::Tile)},
                  {.start = hitParticleSpawnPos->Position(),
                   .end = Board().GetCellWorldPosition(cell),
                   .yOffset = hitParticleYOffset},
                  {.appear = hitParticleAppearTime,
                   .move = powerTime - hitParticleAppearTime,
                   .hide = PARTICLE_HIDE_TIME});

    const auto hasFrozen = std::make_shared<bool>(false);
    const auto freeze = [this, powerTime, hasFrozen, tile = Ref(*target)](ivec3) {
        TileBlockBase* ice = tile ? Board().TrySpawnTileBlock(*tile, TileBlockType::IceBlock) : nullptr;
        if (!ice) return;
        *hasFrozen = true;
        ice->OnDestroyed.Add(this, &OccupiedAnnoyingAlienTile::TryReactToTileBlockDestroy);
        ice->Appear(powerTime - ICE_LEAD_TIME);
        spawnedTileBlocks.push_back(*ice);
    };
    const auto onEnd = [this, direction, hasFrozen, callback] {
        UnmarkTile();
        if (IsBeingDamaged()) {
            // That ends with its own animation.
        } else if (*hasFrozen) {
            PlayThenIdle(AlienAnim::EvilExcitement, direction);
            Hearts().Beckon(++frozenCount >= PATIENCE);
        } else {
            PlayIdle();
        }
        callback();
    };
    vfxSet->SetCenterCell(Cell());
    vfxSet->PlayTargetingVfx(cell, {this, freeze}, {this, onEnd}, powerTime);
    return true;
}

void OccupiedAnnoyingAlienTile::TryReactToTileBlockDestroy(TileBlockBase* tileBlock) {
    tileBlock->OnDestroyed.Remove(this, &OccupiedAnnoyingAlienTile::TryReactToTileBlockDestroy);
    std::erase_if(spawnedTileBlocks, [&](const auto& block) { return !block || block.Get() == tileBlock; });
    if (IsBeingDamaged()) return;
    PlayThenIdle(AlienAnim::Unhappy, DirectionTo(tileBlock->Cell()));
}

// --- hits --------------------------------------------------------------------------------------------------

void OccupiedAnnoyingAlienTile::OnDamageTile(Action callback) {
    AbandonEscape();
    frozenCount = 0;
    PlayThenIdle(AlienAnim::UnhappyHit);
    refuge = Board().TryGetRandomEmptyTile(Cell(), EnemyType());
    if (!refuge) return callback();

    Board().SetAsReserved(*refuge);
    escape = Run(Escape(std::move(callback)));
}

void OccupiedAnnoyingAlienTile::OnDestroyTile(Action callback) {
    AbandonEscape();
    for (const auto& ice : spawnedTileBlocks)
        if (ice) ice->OnDestroyed.Remove(this, &OccupiedAnnoyingAlienTile::TryReactToTileBlockDestroy);
    spawnedTileBlocks.clear();
    Play(AlienAnim::UnhappyHit, Direction::Neutral, std::move(callback));
}

Routine OccupiedAnnoyingAlienTile::Escape(Action callback) {
    showHearts = false;
    co_await OpenPortal();
    Hearts().Hide(HEARTS_TIME);
    const float upTime = Play(AlienAnim::TeleportUp);
    Board().CreateEmptyTile(Cell(), {});
    hasLeftCell = true;
    FadeTile(1, 0, upTime);
    co_await Seconds(upTime);
    alien->SetLocalScale(0);
    co_await WaitForPortalToClose();

    Board().PlaceTileAtSelectedCell(*this, refuge->Cell());
    co_await OpenPortal();
    alien->SetLocalScale(initAlienScale);
    const float downTime = Play(AlienAnim::TeleportDown);
    FadeTile(0, 1, downTime);
    co_await Seconds(downTime);
    SettleAtRefuge();
    Hearts().Show(HEARTS_TIME);
    PlayIdle();
    co_await WaitForPortalToClose();
    callback();
}

void OccupiedAnnoyingAlienTile::FadeTile(float from, float to, float time) {
    fadeTweenId =
        engine::Tween::Value(this, from, to, time, {this, [this](float alpha) { SetSpritesAlpha(alpha); }});
}

void OccupiedAnnoyingAlienTile::AbandonEscape() {
    Stop(escape);
    fadeTweenId.Cancel();
    HidePortal();
    Hearts().Show(HEARTS_TIME);
    if (!refuge) return;
    alien->SetLocalScale(initAlienScale);
    SetSpritesAlpha(1);
    if (hasLeftCell) {
        Board().PlaceTileAtSelectedCell(*this, refuge->Cell());
        SettleAtRefuge();
    } else {
        Board().RemoveReservedTile(*std::exchange(refuge, nullptr));
        showHearts = true;
    }
}

void OccupiedAnnoyingAlienTile::SettleAtRefuge() {
    Board().DestroyTile(*std::exchange(refuge, nullptr), 0, 0);
    hasLeftCell = false;
    showHearts = true;
}

// --- portal ------------------------------------------------------------------------------------------------

Routine OccupiedAnnoyingAlienTile::OpenPortal() {
    isPortalOpen = false;
    portalSortingGroup->Object().SetActive(true);
    portalAnimator->Play(portalAppearAnim);
    portalEnd = engine::Time::Now() + portalAnimator->Length(portalAppearAnim);
    return WaitUntil([this] { return isPortalOpen || engine::Time::HasCome(portalEnd); });
}

Routine OccupiedAnnoyingAlienTile::WaitForPortalToClose() {
    co_await WaitUntil([this] { return engine::Time::HasCome(portalEnd); });
    HidePortal();
}

void OccupiedAnnoyingAlienTile::HidePortal() {
    portalSortingGroup->Object().SetActive(false);
}

// --- introduction ------------------------------------------------------------------------------------------

void OccupiedAnnoyingAlienTile::PrepareForIntroductionAnimation() {
    OccupiedEnemyTileBase::PrepareForIntroductionAnimation();
    mindParticlesParent->SetActive(true);
    mindParticlesSortingGroup->order = SortingOrderHelper::GetUIOrder() - 1;

    SceneObject& portal = portalSortingGroup->Object();
    initPortalLocalPos = portal.LocalPosition();
    initPortalSortingOrder = portalSortingGroup->order;
    portalSortingGroup->order = SortingOrderHelper::GetUIOrder() + 1;
    portal.SetParent(nullptr);
    portal.SetPosition(introductionPortalWorldPos);
}

Routine OccupiedAnnoyingAlienTile::Introduce() {
    Character().SetActive(true);
    Run(PlayMindParticles());
    co_await Delay(Play(AlienAnim::Appear));

    co_await OpenPortal();
    co_await Delay(Play(AlienAnim::TeleportUp));
    alien->SetLocalScale(0);
    co_await WaitForPortalToClose();

    EnterTile();
    alien->SetLocalScale(0);
    co_await OpenPortal();
    alien->SetLocalScale(initAlienScale);
    co_await Delay(Play(AlienAnim::TeleportDown));
    co_await WaitForPortalToClose();
    co_await Delay(Play(AlienAnim::EvilExcitement));
}

void OccupiedAnnoyingAlienTile::ReturnToTile() {
    StopMindParticles();
    EnterTile();
}

void OccupiedAnnoyingAlienTile::EnterTile() {
    OccupiedEnemyTileBase::ReturnToTile();
    SceneObject& portal = portalSortingGroup->Object();
    HidePortal();
    portal.SetParent(&Object());
    portal.SetLocalPosition(initPortalLocalPos);
    portalSortingGroup->order = initPortalSortingOrder;
    alien->SetLocalScale(initAlienScale);
    mindParticlesParent->SetActive(false);
}

Routine OccupiedAnnoyingAlienTile::PlayMindParticles() {
    co_await Seconds(mindParticlesDelay);
    if (!mindParticlesParent->IsActive()) co_return;
    mindParticlesSound = Shared::AudioController::PlaySound(mindParticlesSfx, {.returnToPoolAfter = false});
    mindParticles->Play();
}

void OccupiedAnnoyingAlienTile::StopMindParticles() {
    if (mindParticlesSound) std::exchange(mindParticlesSound, nullptr)->StopAndReturnToPool(0);
}

}
