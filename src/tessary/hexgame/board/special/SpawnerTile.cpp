#include "tessary/hexgame/board/special/SpawnerTile.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/time/Random.h"
#include "tessary/collection/kaps/KapVisualsController.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/VfxBase.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/tiles/TileBoard.h"
#include "tessary/hexgame/effects/HitParticle.h"
#include "tessary/hexgame/rules/BoardPlan.h"

namespace Tessary::HexGame::Tiles {

namespace {

const engine::Registered<SpawnerTile> registered{"SpawnerTile"};

constexpr float MIN_FLIGHT_TIME = 0.6f;
constexpr float MAX_FLIGHT_TIME = 1;
constexpr float TILE_APPEAR_TIME = 0.5f;

}

void SpawnerTile::Fields(engine::FieldVisitor& field) {
    OccupiedTileBase::Fields(field);
    field("animator", animator);
    field("destroyAnimation", destroyAnimation);
    field("destroyVfxDelay", destroyVfxDelay);
    field("destroyVfx", destroyVfx);
    field("hitParticlePrefab", hitParticlePrefab);
    field("hitParticleSpawnPos", hitParticleSpawnPos);
}

TileTraits SpawnerTile::InitTraits() const {
    return TraitsOf(CustomCellTileType::SpawnerTile);
}

void SpawnerTile::Init(TileBoard& newBoard, ivec3 cell) {
    OccupiedTileBase::Init(newBoard, cell);
    destroyVfx->SetSortingOrder(SortingOrderHelper::GetOrder(cell.y - 1, CellSortingOrderType::Tile));
}

void SpawnerTile::OnDestroyTile(Action callback) {
    Run(Burst(std::move(callback)));
}

Routine SpawnerTile::Burst(Action callback) {
    animator->Play(destroyAnimation);
    co_await Seconds(destroyVfxDelay);

    // It is still to be seen when the tile has gone.
    destroyVfx->Object().SetParent(Object().Parent());
    destroyVfx->PlayVfx({destroyVfx, [vfx = destroyVfx] { vfx->Object().Destroy(); }});
    SpawnTiles();
    co_await Seconds(animator->Length(destroyAnimation) - destroyVfxDelay);
    callback();
}

void SpawnerTile::SpawnTiles() {
    const auto emptyTiles = Board().GetAvailableEmptyTiles();
    const float share = static_cast<float>(emptyTiles.size()) * SPAWN_FRACTION_ON_EMPTY_TILES;
    const int count = std::min(engine::RoundToEven(share), MAX_SPAWN_TILES_COUNT);
    for (int i = 0; i < count; ++i) SpawnTile(*emptyTiles[i]);
}

/// The tile on its way belongs to the board: it lands even when the spawner has gone.
void SpawnerTile::SpawnTile(EmptyTileBase& emptyTile) {
    TileBoard& board = Board();
    emptyTile.SetBehindTileSortingOrder();
    board.SetAsReserved(emptyTile);

    const float flightTime = engine::Random::Float(MIN_FLIGHT_TIME, MAX_FLIGHT_TIME);
    const TileColorType color = board.GerRandomTileColor();
    emptyTile.ShowEnemyTarget(Collection::KapVisualsController::Instance->GetColor(color), flightTime / 2);

    const auto land = [&board, color, landing = Ref(emptyTile)] {
        board.CreateColorTile(color, landing->Cell(),
                              {.type = TileAnimType::ScaleIn, .time = TILE_APPEAR_TIME});
        // The cell is seen until the new tile has grown over it, but no longer counts: a hit may come sooner.
        board.DestroyTile(*landing, 0, TILE_APPEAR_TIME);
    };
    const int order = SortingOrderHelper::GetOrder(emptyTile.Cell(), CellSortingOrderType::Vfx);
    InstantiateHitParticle().Move(emptyTile.Object().Position(), 0, {.move = flightTime}, {.end = order},
                                  {&emptyTile, land});
}

HitParticle& SpawnerTile::InstantiateHitParticle() const {
    HitParticle& particle = engine::Instantiate(*hitParticlePrefab, Object().Parent()->Parent(),
                                                {.position = hitParticleSpawnPos->Position()});
    particle.SetSortingOrder(SortingOrderHelper::GetOrder(Cell(), CellSortingOrderType::Tile));
    return particle;
}

}
