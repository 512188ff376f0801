#pragma once
#include "tessary/hexgame/board/special/OccupiedEnemyTileBase.h"

namespace engine {
class ParticleSystem;
}
namespace Tessary::Shared {
class BitterAppleAnimationsController;
enum class AppleAnim;
}

namespace Tessary::HexGame::Tiles {

class EmptyTileBase;
class OccupiedColorTile;

/// An enemy that throws colour tiles onto free cells, and pulls a face when one of them is destroyed.
class OccupiedBitterAppleTile : public OccupiedEnemyTileBase {
public:
    void Init(TileBoard& newBoard, ivec3 cell) override;
    bool CanAttack() const override;
    bool TryAttack(Action callback) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void Tease() override;
    void OnDamageTile(Action callback) override;
    void OnDestroyTile(Action callback) override;
    Routine Introduce() override;
    void PlayIdle() override;

private:
    /// Seconds it takes.
    float Play(Shared::AppleAnim anim, Shared::Direction direction = Shared::Direction::Neutral,
               Action onComplete = {});
    void PlayThenIdle(Shared::AppleAnim anim, Shared::Direction direction);
    /// The tile that was thrown takes the place of the free cell.
    void Land();
    void TryReactToTileDestroy(OccupiedTileBase* tile);
    Routine JumpOntoTile();

    Ref<Shared::BitterAppleAnimationsController> animController;
    float jumpTime = 0;
    float jumpHeight = 0;
    Ref<engine::ParticleSystem> jumpStartParticlesPrefab;

    /// On its way, and where it will land.
    Ref<OccupiedColorTile> thrownTile;
    Ref<EmptyTileBase> landingTile;
    /// Those that it made and that are still there.
    TileList<OccupiedColorTile> spawnedTiles;
};

}
