#pragma once
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"

namespace engine {
class SpriteRenderer;
}

namespace Tessary::HexGame::Tiles {

/// A still picture on a colour tile.
class ColorTileSpriteObject : public ColorTileObjectBase {
public:
    engine::SpriteRenderer& SpriteRenderer() const { return *spriteRenderer; }
    Asset<engine::Sprite> Icon() const override;
    void Init() override {}
    void EnableAnimator(bool) override {}
    void SetAlpha(float alpha) override;
    void Hide() override;
    void Show(float time, const engine::Easing& ease) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SpriteRenderer> spriteRenderer;
    vec3 initScale{1};
};

}
