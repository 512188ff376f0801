#include "tessary/hexgame/board/special/OccupiedBitterAppleTile.h"

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/time/Time.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxSet.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/board/tiles/TileLook.h"
#include "tessary/hexgame/effects/HitParticle.h"
#include "tessary/shared/animation/characters/BitterAppleAnimationsController.h"
#include "tessary/shared/maths/MathHelper.h"

namespace Tessary::HexGame::Tiles {

using Shared::AppleAnim;
using Shared::Direction;

namespace {

const engine::Registered<OccupiedBitterAppleTile> registered{"OccupiedBitterAppleTile"};

constexpr float TILE_FADE_TIME = 0.5f;

}

void OccupiedBitterAppleTile::Fields(engine::FieldVisitor& field) {
    OccupiedEnemyTileBase::Fields(field);
    field("animController", animController);
    field("jumpTime", jumpTime);
    field("jumpHeight", jumpHeight);
    field("jumpStartParticlesPrefab", jumpStartParticlesPrefab);
}

void OccupiedBitterAppleTile::Init(TileBoard& newBoard, ivec3 cell) {
    OccupiedEnemyTileBase::Init(newBoard, cell);
    animController->Init();
    PlayIdle();
}

float OccupiedBitterAppleTile::Play(AppleAnim anim, Direction direction, Action onComplete) {
    const auto entry = animController->PlayAnimation(anim, false, direction, std::move(onComplete));
    return entry ? entry->Duration() : 0;
}

void OccupiedBitterAppleTile::PlayThenIdle(AppleAnim anim, Direction direction) {
    Play(anim, direction, {this, &OccupiedBitterAppleTile::PlayIdle});
}

void OccupiedBitterAppleTile::Tease() {
    if (animController->IsPlaying(AppleAnim::Idle))
        animController->PlayAnimation(AppleAnim::EvilExcitement2, false, Direction::Neutral,
                                      {this, &OccupiedBitterAppleTile::PlayIdle}, false);
}

void OccupiedBitterAppleTile::PlayIdle() {
    animController->PlayAnimation(AppleAnim::Idle, true);
}

// --- hits --------------------------------------------------------------------------------------------------

void OccupiedBitterAppleTile::OnDamageTile(Action callback) {
    Play(AppleAnim::HitLeft, Direction::Neutral, {this, [this, callback] {
                                                      PlayIdle();
                                                      callback();
                                                  }});
}

void OccupiedBitterAppleTile::OnDestroyTile(Action callback) {
    Land();
    for (const auto& tile : spawnedTiles)
        if (tile) tile->OnDestroyed.Remove(this, &OccupiedBitterAppleTile::TryReactToTileDestroy);
    spawnedTiles.clear();
    Play(AppleAnim::HitLeft, Direction::Neutral, std::move(callback));
}

// --- attack ------------------------------------------------------------------------------------------------

bool OccupiedBitterAppleTile::CanAttack() const {
    return OccupiedEnemyTileBase::CanAttack() && Board().TryGetRandomEmptyTile(Cell(), EnemyType());
}

bool OccupiedBitterAppleTile::TryAttack(Action callback) {
    TileBoard& board = Board();
    EmptyTileBase* target = board.TryGetRandomEmptyTile(Cell(), EnemyType());
    if (!target) return false;

    MarkTile(*target, ENEMY_TARGET_APPEAR_TIME);
    const ivec3 cell = target->Cell();
    const Direction direction = DirectionTo(cell);
    const float powerTime = Play(AppleAnim::SpecialPower, direction);

    OccupiedColorTile& newTile =
        board.CreateRandomColorTile(cell, {.type = TileAnimType::FadeIn, .time = TILE_FADE_TIME});
    board.HideTile(newTile);
    // Nobody hits what cannot be seen yet.
    board.SetAsReserved(newTile);
    thrownTile = newTile;
    landingTile = *target;

    HitParticle& particle = InstantiateHitParticle();
    const vec3 picturePlace = Dress(particle, newTile);
    particle.SetScaleType(HitParticleScaleType::ScaleUp);
    particle.Init(
        {},
        {.start = SortingOrderHelper::GetOrder(Cell(), CellSortingOrderType::Vfx),
         .end = SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Vfx)},
        {.start = hitParticleSpawnPos->Position(), .end = picturePlace, .yOffset = hitParticleYOffset},
        {.appear = hitParticleAppearTime, .move = powerTime - hitParticleAppearTime, .hide = TILE_FADE_TIME});

    const auto onEnd = [this, direction, callback] {
        UnmarkTile();
        // A hit meanwhile ends with its own animation.
        if (!IsBeingDamaged()) PlayThenIdle(AppleAnim::EvilExcitement, direction);
        callback();
    };
    vfxSet->SetCenterCell(Cell());
    vfxSet->PlayTargetingVfx(cell, {this, [this](ivec3) { Land(); }}, {this, onEnd}, powerTime);
    return true;
}

void OccupiedBitterAppleTile::Land() {
    if (!thrownTile) return;
    TileBoard& board = Board();
    OccupiedColorTile& tile = *std::exchange(thrownTile, nullptr);
    board.RemoveReservedTile(tile);
    board.ShowTile(tile, TileAnimType::FadeIn);
    if (landingTile) board.DestroyTile(*landingTile, TILE_FADE_TIME, 0);
    MarkTile(tile, 0);
    tile.OnDestroyed.Add(this, &OccupiedBitterAppleTile::TryReactToTileDestroy);
    spawnedTiles.push_back(tile);
}

void OccupiedBitterAppleTile::TryReactToTileDestroy(OccupiedTileBase* tile) {
    tile->OnDestroyed.Remove(this, &OccupiedBitterAppleTile::TryReactToTileDestroy);
    std::erase_if(spawnedTiles, [&](const auto& spawned) { return !spawned || spawned.Get() == tile; });
    if (IsBeingDamaged()) return;
    PlayThenIdle(AppleAnim::Unhappy, DirectionTo(tile->Cell()));
}

// --- introduction ------------------------------------------------------------------------------------------

Routine OccupiedBitterAppleTile::Introduce() {
    Character().SetActive(true);
    co_await Delay(Play(AppleAnim::Appear));
    co_await Delay(Play(AppleAnim::EvilExcitement2));

    Character().SetParent(&Object());
    co_await Delay(Play(AppleAnim::JumpStartEnd));
    co_await JumpOntoTile();
    co_await Delay(Play(AppleAnim::SpecialPower));
}

Routine OccupiedBitterAppleTile::JumpOntoTile() {
    const int startOrder = sortingGroup->order;
    const vec3 startPos = Character().LocalPosition();
    if (jumpStartParticlesPrefab) {
        SceneObject& particles = engine::Instantiate(jumpStartParticlesPrefab->Object(), nullptr,
                                                     {.position = Character().Position()});
        particles.Add<engine::SortingGroup>().order = startOrder + 1;
    }

    animController->PlayAnimation(AppleAnim::Jump, true);
    float timer = 0;
    co_await WaitUntil([&] {
        timer += engine::Time::Delta();
        const float share = std::min(timer / jumpTime, 1.0f);
        Character().SetLocalPosition(Shared::MathHelper::Parabola(startPos, initLocalPos, jumpHeight, share));
        sortingGroup->order = static_cast<int>(
            engine::Mix(static_cast<float>(startOrder), static_cast<float>(initSortingOrder), share));
        return share == 1;
    });
}

}
