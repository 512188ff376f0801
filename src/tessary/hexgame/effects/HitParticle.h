#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class ParticleSystem;
class SortingGroup;
class Sprite;
class SpriteRenderer;
class TrailRenderer;
}
namespace Tessary::HexGame::Tiles {
class TileBase;
}

namespace Tessary::HexGame {

/// What happens to the picture of a hit particle on its way.
enum class HitParticleScaleType { None, ScaleDown, ScaleUp, Appear };

/// A little thing that flies in an arc from one place of the board to another, says when it arrives, and is
/// gone soon after that.
class HitParticle : public Component {
public:
    struct Orders {
        int start = 0;
        int end = 0;
        /// Of what is left behind at the arrival.
        int explosion = 0;
    };
    /// Seconds to appear, to fly and to go.
    struct Times {
        float appear = 0;
        float move = 0;
        float hide = 0;
    };

    /// An arc that rises by `yOffset`.
    struct Way {
        vec3 start{0};
        vec3 end{0};
        float yOffset = 0;
    };

    /// `callback` comes at the arrival.
    void Init(Action callback, Orders orders, Way way, Times times);
    /// Flies as the caller moves it, by the share of the way that lies behind it.
    void Init(Times times, engine::Callback<float> onMoveUpdate, Action onMoveCompleted, Orders orders);
    /// A further flight, from where and in which order it is then.
    void Move(vec3 endPos, float yOffset, Times times, Orders orders, Action callback);
    /// While it is disabled, `Move` waits.
    void EnableMovement(bool isEnabled) { isMovementEnabled = isEnabled; }
    virtual void MoveParabola(vec3 startPos, vec3 endPos, float yOffset, float fraction);

    void SetSortingOrder(int order);
    void SetSpriteSortingOrder(int order);
    void SetTrailSortingOrder(int order);
    int GetSortingOrder() const;

    void SetSprite(const engine::SpriteRenderer& original, float scaleMultiplier = 1);
    void SetSprite(Asset<engine::Sprite> sprite, float scaleMultiplier);
    void SetScaleType(HitParticleScaleType type) { scaleType = type; }
    void SetTrailTime(float time);
    void ClearTrail();
    void PlayParticles();
    void StopParticles();

    /// Then it stays until somebody destroys it.
    void DisableDestroyTimer() { isDestroyTimerEnabled = false; }
    /// In so many seconds, instead of at the end of its flight.
    void SetDestroyTime(float time);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

    Ref<engine::SpriteRenderer> spriteRenderer;

private:
    void ScaleSprite(const Times& times);
    void TakeRandomColor();
    void Arrive(int explosionOrder);
    Routine MoveWhenEnabled(vec3 endPos, float yOffset, Times times, Orders orders, Action callback);
    Routine Vanish();

    HitParticleScaleType scaleType = HitParticleScaleType::None;
    engine::Ease scaleEase = engine::Ease::InCirc;
    Ref<engine::SortingGroup> spriteSortingGroup;
    Ref<engine::SortingGroup> trailSortingGroup;
    Ref<engine::TrailRenderer> trailRenderer;
    Ref<engine::ParticleSystem> moveParticles;
    /// Left behind where it lands.
    Ref<engine::ParticleSystem> explosionParticles;
    std::vector<Asset<engine::AudioClip>> hitSfx;
    bool setRandomColor = false;
    engine::Gradient randomColorGradient;

    bool isMovementEnabled = true;
    bool isDestroyTimerEnabled = false;
    double destroyTime = 0;
};

}
