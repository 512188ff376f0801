#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"

namespace engine {
class Animator;
class AudioClip;
class SpriteRenderer;
}

namespace Tessary::HexGame::Tiles {

class TileLayerSpriteObject;

/// A living blob: it appears, looks about and blinks.
class ColorTileBlobObject : public ColorTileObjectBase {
public:
    Asset<engine::Sprite> Icon() const override { return icon; }
    void Init() override;
    void EnableAnimator(bool isEnabled) override;
    void SetAlpha(float alpha) override;
    void Hide() override;
    /// Appears so that it is all there after `time`, in the manner of its clip.
    void Show(float time, const engine::Easing& ease) override;
    void Laugh() override;

    void Fields(engine::FieldVisitor& field) override;

private:
    void Appear();

    Asset<engine::Sprite> icon;
    Ref<engine::Animator> animator;
    Ref<engine::SpriteRenderer> blobEyesRenderer;
    Ref<engine::SpriteRenderer> blobBodyRenderer;
    Ref<engine::SpriteRenderer> blobShadowRenderer;
    std::string idleAnimation;
    std::string appearAnimation;
    std::string laughAnimation;
    Asset<engine::AudioClip> laughSfx;
    /// It calms down.
    engine::TweenSlot calming;
    Ref<TileLayerSpriteObject> layerObject;
    vec3 initScale{1};
};

}
