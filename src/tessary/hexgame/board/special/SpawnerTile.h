#pragma once
#include "tessary/hexgame/board/tiles/OccupiedTileBase.h"

namespace engine {
class Animator;
}
namespace Tessary {
class VfxBase;
}
namespace Tessary::HexGame {
class HitParticle;
}

namespace Tessary::HexGame::Tiles {

class EmptyTileBase;

/// Bursts at the first hit and throws new colour tiles onto free cells.
class SpawnerTile : public OccupiedTileBase {
public:
    static constexpr float SPAWN_FRACTION_ON_EMPTY_TILES = 0.5f;
    static constexpr int MAX_SPAWN_TILES_COUNT = 10;

    const Ref<HitParticle>& HitParticlePrefab() const { return hitParticlePrefab; }
    /// At the place from which the new tiles fly.
    HitParticle& InstantiateHitParticle() const;

    TileTraits InitTraits() const override;
    void Init(TileBoard& newBoard, ivec3 cell) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    /// One life: every hit is the last.
    void OnDamageTile(Action callback) override { callback(); }
    void OnDestroyTile(Action callback) override;

private:
    Routine Burst(Action callback);
    void SpawnTiles();
    void SpawnTile(EmptyTileBase& emptyTile);

    Ref<engine::Animator> animator;
    std::string destroyAnimation;
    /// From the start of that animation to the burst.
    float destroyVfxDelay = 0;
    Ref<VfxBase> destroyVfx;
    Ref<HitParticle> hitParticlePrefab;
    Ref<SceneObject> hitParticleSpawnPos;
};

}
