#pragma once
#include <functional>

#include "tessary/hexgame/board/tiles/OccupiedTileBase.h"
#include "tessary/shared/animation/Direction.h"

namespace engine {
class SortingGroup;
}
namespace Tessary {
class VfxBase;
class VfxSet;
}
namespace Tessary::HexGame {
class HitParticle;
}

namespace Tessary::HexGame::Tiles {

class HeartsController;

/// An enemy on its cell, with a life for each of its hearts. Any colour hits it, and after each move it may
/// attack another tile. On the first level with its kind it introduces itself.
class OccupiedEnemyTileBase : public OccupiedTileBase {
public:
    TileEnemyType EnemyType() const { return enemyType; }
    const Asset<engine::Sprite>& Icon() const { return icon; }
    /// Not while its introduction is still to come.
    bool ShowHearts() const { return showHearts; }

    TileTraits InitTraits() const override;
    void Init(TileBoard& newBoard, ivec3 cell) override;
    void SetSpritesAlpha(float newAlpha) override;

    bool CanClick() const override { return showHearts && OccupiedTileBase::CanClick(); }

    /// Takes the character off its tile to where it will appear.
    virtual void PrepareForIntroductionAnimation();
    /// Ends with the character on its tile, also when `onSkipIntroduction` comes true meanwhile.
    void PlayIntroductionAnimation(Action callback, std::function<bool()> onSkipIntroduction);

    /// Whether it finds something to attack now.
    virtual bool CanAttack() const { return CurrentLifeCount() > 0; }
    /// False when it found nothing after all; then it does not call back.
    virtual bool TryAttack(Action callback) = 0;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDestroy() override;

    static constexpr float ENEMY_TARGET_APPEAR_TIME = 0.1f;
    static constexpr float ENEMY_TARGET_HIDE_TIME = 0.2f;
    static constexpr float HEARTS_TIME = 0.25f;

    void Tickle() override;
    /// Laughs at the child, silently, unless it does something else.
    virtual void Tease() = 0;
    void DamageTile(TileCallback onDamaged, TileCallback onDestroyed) override;
    void FinishAnimating(Action callback) override;

    /// How it introduces itself. It waits with the two below, which end it when the player skips.
    virtual Routine Introduce() = 0;
    Routine Delay(float time);
    Routine WaitUntil(std::function<bool()> isOver);
    /// After an introduction, whole or skipped.
    virtual void ReturnToTile();
    virtual void PlayIdle() = 0;

    Shared::Direction DirectionTo(ivec3 cell) const;
    /// Something that flies from the enemy's hand.
    HitParticle& InstantiateHitParticle() const;
    /// Shows which tile it attacks. The mark goes with the enemy, too.
    void MarkTile(TileBase& tile, float time);
    void UnmarkTile();

    SceneObject& Character() const;
    HeartsController& Hearts() const { return *heartsController; }

    /// On the character's own object.
    Ref<engine::SortingGroup> sortingGroup;
    Ref<VfxSet> vfxSet;
    vec3 introductionWorldPos{0};
    Ref<SceneObject> hitParticleSpawnPos;
    float hitParticleAppearTime = 0;
    float hitParticleYOffset = 0.5f;
    /// Of the character on its tile.
    vec3 initLocalPos{0};
    int initSortingOrder = 0;
    bool showHearts = true;

private:
    Routine PlayIntroduction();
    void PlayDestroyParticles();

    TileEnemyType enemyType = TileEnemyType::Undefined;
    engine::Color enemyTargetSelectionColor;
    Asset<engine::Sprite> icon;
    Ref<HeartsController> heartsController;
    Ref<VfxBase> destroyParticles;
    Ref<HitParticle> hitParticlePrefab;

    Action introductionCallback;
    std::function<bool()> isSkipped;
    Ref<TileBase> markedTile;
};

}
