#pragma once
#include "engine/time/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
class ParticleSystem;
class SortingGroup;
class Sprite;
class SpriteRenderer;
class TrailRenderer;
}
namespace Tessary::HexGame::Tiles { class TileBase; }

namespace Tessary::HexGame {

/// What happens to the picture of a hit particle on its way.
enum class HitParticleScaleType { None, ScaleDown, ScaleUp, Appear };

/// A little thing that flies in an arc from one place of the board to another, says when it arrives, and is gone soon
/// after that.
class HitParticle : public Component {
public:
    struct Orders {
        int start = 0;
        int end = 0;
        int explosion = 0;
    };
    /// Seconds to appear, to fly and to go.
    struct Times {
        float appear = 0;
        float move = 0;
        float hide = 0;
    };

    /// `callback` comes at the arrival.
    void Init(Action callback, Orders orders, vec3 startPos, vec3 endPos, float yOffset, Times times);
    /// A further flight, from where it is now.
    void Move(vec3 endPos, float yOffset, float moveTime, float hideTime, Action callback, int endOrder,
              int explosionOrder);

    void SetSortingOrder(int order);
    int GetSortingOrder() const;

    void SetSprite(const engine::SpriteRenderer& original, float scaleMultiplier = 1);
    void SetSprite(Asset<engine::Sprite> sprite, float scaleMultiplier);
    /// Takes the look of a colour tile. Returns where that is seen on the tile.
    vec3 SetSprite(const Tiles::TileBase& tile);
    void SetScaleType(HitParticleScaleType type) { scaleType = type; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    void Fly(Action callback, Orders orders, vec3 startPos, vec3 endPos, float yOffset, Times times);
    void ScaleSprite(const Times& times);
    void Arrive(int explosionOrder);
    Routine Vanish();

    Ref<engine::SpriteRenderer> spriteRenderer;
    HitParticleScaleType scaleType = HitParticleScaleType::None;
    Ref<engine::SortingGroup> spriteSortingGroup;
    Ref<engine::SortingGroup> trailSortingGroup;
    Ref<engine::TrailRenderer> trailRenderer;
    Ref<engine::ParticleSystem> moveParticles;
    Ref<engine::ParticleSystem> explosionParticles;
    std::vector<Asset<engine::AudioClip>> hitSfx;

    bool isDestroyTimerEnabled = false;
    float destroyTimer = 0;
};

}
