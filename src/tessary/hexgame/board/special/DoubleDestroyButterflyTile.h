#pragma once
#include "tessary/hexgame/board/special/DoubleDestroyTileBase.h"

namespace engine {
class Animator;
}

namespace Tessary {
class VfxBase;
}

namespace Tessary::HexGame::Tiles {

/// A butterfly in a glass orb. The first hit cracks the glass, the second frees the butterfly.
class DoubleDestroyButterflyTile : public DoubleDestroyTileBase {
public:
    void Preview(float rotation, std::optional<ivec3> cell = {}) override;
    void Init(TileBoard& newBoard, ivec3 cell) override;
    void SetSpritesAlpha(float newAlpha) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDamageTile(Action callback) override;
    void OnDestroyTile(Action callback) override;

private:
    void PlayIdleAnimation();
    /// A hit during the last one's impact takes its place.
    void PlayImpactAnimation(Action onGlassVfxStart, Action onGlassVfxEnd, Action onComplete);
    Routine PlayImpact(Action onGlassVfxStart, Action onGlassVfxEnd, Action onComplete);

    Ref<engine::Animator> animator;
    std::vector<std::string> idleAnimations;
    std::string impactAnimation;
    Ref<SceneObject> butterflyTileObject;
    Ref<engine::SpriteRenderer> butterflyRenderer;
    Ref<engine::SpriteRenderer> glassOrbRenderer;
    Asset<engine::Sprite> orbSprite;
    Asset<engine::Sprite> damagedOrbSprite;
    /// From the start of the impact to the glass effect.
    float glassVfxDelay = 0;
    Ref<VfxBase> glassVfx;
    Ref<VfxBase> butterflyVfx;

    RoutineHandle impactCoroutine;
};

}
