#pragma once
#include "engine/animation/AnimationState.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/hexgame/light/TutorialObject.h"
#include "tessary/Tessary.h"

namespace engine {
class SkeletonRenderer;
class SortingGroup;
}
namespace Tessary::HexGame::Tiles {
class TileBase;
}

namespace Tessary::HexGame {

class HitParticle;
class RequirementsControllerBase;
class RequirementsThoughtBubble;

/// Who stands by the board, thinks of the goals and collects them. Everything that is destroyed for a goal
/// flies here and is caught. A tap pleases it as much.
class RequirementsCharacterBase : public Component, public TutorialObject, public Quillory::IClickable {
public:
    /// At the start of every level: nothing is in the air any more.
    virtual void Init();
    virtual void ReactToGameOver(bool won) = 0;

    // `onParticleHit` is called once, also when the particle is lost on its way.
    /// A picture of the tile flies here.
    void SpawnHitParticle(const Tiles::TileBase& tile, Action onParticleHit);
    /// Something that exists flies here from where it is.
    void AddHitParticle(HitParticle& hitParticle, Action onParticleHit);
    virtual bool IsCollectingHitParticles() const { return !hitParticles.empty(); }

    virtual engine::SkeletonRenderer& SkeletonAnimation() const = 0;
    RequirementsControllerBase& Requirements() const;
    /// Where things are caught.
    vec3 HitPos() const;

    bool CanClick() const override { return !IsCollectingHitParticles() && !Light(); }
    void OnClickStart(vec3 touchPos) override { OnLastParticleDestroyed(); }
    SceneObject& GetTransform() const override { return Object(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnUpdate() override;

    virtual void OnFirstParticleSpawned() = 0;
    virtual void OnLastParticleDestroyed() = 0;

    /// On the first track.
    engine::TrackEntryRef PlayAnimation(const std::string& anim, bool loop);
    engine::TrackEntryRef AddAnimation(const std::string& anim, bool loop, float delay);
    void ResetAnimation();

private:
    /// The world units over which a flight takes its longest time.
    static constexpr float MAX_PARTICLE_MOVE_DISTANCE = 10;

    struct Flight {
        Ref<HitParticle> particle;
        Action onParticleHit;
    };

    /// Gives what the particle has to call when it arrives.
    Action Expect(HitParticle& particle, Action onParticleHit);
    void OnParticleHit(engine::LifeNumber particle);
    void CatchLostParticles();
    vec3 GetRandomHitPos() const;
    float GetMoveTime(vec3 start, vec3 end) const;
    void MoveThoughtBubble();

    Ref<engine::SortingGroup> sortingGroup;
    Ref<HitParticle> hitParticlePrefab;
    /// Each is a range in seconds: for what starts right here, and for what comes from far away.
    vec2 particleMoveTimeMin{0.4f, 0.5f};
    vec2 particleMoveTimeMax{0.8f, 0.9f};
    /// For tiles.
    vec2 particleMoveTimeMinMax{0.5f, 0.8f};
    float particleHideTime = 0.1f;
    vec3 hitLocalPos{0};
    float hitRadius = 0;
    Ref<RequirementsThoughtBubble> requirementsThoughtBubble;
    /// The bubble moves along with this part of the figure.
    Ref<SceneObject> thoughtBubbleTarget;
    float targetFollowMultiplierX = 0;
    float targetFollowMultiplierY = 1;

    std::vector<Flight> hitParticles;
    vec3 initThoughtBubbleTargetPos{0};
    vec3 initThoughtBubbleLocalPos{0};
};

}
