#pragma once
#include "tessary/hexgame/board/special/OccupiedEnemyTileBase.h"

namespace engine {
class Animator;
class AudioClip;
class ParticleSystem;
}
namespace Tessary::Shared {
class AnimationEventTrigger;
class AnnoyingAlienAnimationsController;
class AudioObject;
enum class AlienAnim;
}

namespace Tessary::HexGame::Tiles {

class EmptyTileBase;
class TileBlockBase;

/// An enemy that freezes colour tiles. A hit that leaves it alive drives it through a portal to another cell.
class OccupiedAnnoyingAlienTile : public OccupiedEnemyTileBase {
public:
    void Init(TileBoard& newBoard, ivec3 cell) override;
    bool CanAttack() const override;
    bool TryAttack(Action callback) override;
    void PrepareForIntroductionAnimation() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnDestroy() override;
    void Tease() override;
    void OnDamageTile(Action callback) override;
    void OnDestroyTile(Action callback) override;
    Routine Introduce() override;
    void ReturnToTile() override;
    void PlayIdle() override;

private:
    /// Seconds it takes.
    float Play(Shared::AlienAnim anim, Shared::Direction direction = Shared::Direction::Neutral,
               Action onComplete = {});
    void PlayThenIdle(Shared::AlienAnim anim, Shared::Direction direction = Shared::Direction::Neutral);
    void TryReactToTileBlockDestroy(TileBlockBase* tileBlock);

    // The portal opens, and closes by itself.
    Routine OpenPortal();
    Routine WaitForPortalToClose();
    void HidePortal();

    Routine Escape(Action callback);
    void FadeTile(float from, float to, float time);
    /// A hit has overtaken it: it is at one of the two cells, and nothing is left of the way.
    void AbandonEscape();
    /// The free cell under it makes room.
    void SettleAtRefuge();

    Routine PlayMindParticles();
    void StopMindParticles();
    /// With everything that belongs to it.
    void EnterTile();

    Ref<Shared::AnnoyingAlienAnimationsController> animController;
    /// Its body, which has no size while it is in the portal.
    Ref<SceneObject> alien;
    Ref<engine::SortingGroup> portalSortingGroup;
    vec3 introductionPortalWorldPos{0};

    Ref<SceneObject> mindParticlesParent;
    Ref<engine::SortingGroup> mindParticlesSortingGroup;
    Ref<engine::ParticleSystem> mindParticles;
    Asset<engine::AudioClip> mindParticlesSfx;
    float mindParticlesDelay = 0;
    Ref<Shared::AudioObject> mindParticlesSound;

    Ref<engine::Animator> portalAnimator;
    std::string portalAppearAnim;
    Ref<Shared::AnimationEventTrigger> portalEventTrigger;
    bool isPortalOpen = false;
    double portalEnd = 0;

    vec3 initAlienScale{1};
    vec3 initPortalLocalPos{0};
    int initPortalSortingOrder = 0;

    RoutineHandle escape;
    engine::TweenSlot fadeTweenId;
    /// The reserved free cell to which it is on its way.
    Ref<EmptyTileBase> refuge;
    /// A free cell lies already where it was.
    bool hasLeftCell = false;

    /// How often it froze something since it was hit.
    int frozenCount = 0;
    /// The ice that it made and that is still there.
    std::vector<Ref<TileBlockBase>> spawnedTileBlocks;
};

}
