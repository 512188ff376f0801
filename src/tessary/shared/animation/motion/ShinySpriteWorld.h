#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "tessary/shared/animation/motion/ShinySpriteBase.h"

namespace Tessary::Shared {

/// A gleam over a sprite in the world. All of them share one material.
class ShinySpriteWorld : public ShinySpriteBase {
public:
    Asset<engine::Sprite> Sprite() const override { return spriteRenderer->sprite; }
    Asset<engine::Material> SpriteMaterial() const override { return spriteRenderer->material; }
    void SetSprite(const Asset<engine::Sprite>& sprite) override { spriteRenderer->sprite = sprite; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void InitMaterial(const Asset<engine::Material>&) override {}
    void OnSetTextureOffset(vec2 offset) override;

private:
    Ref<engine::SpriteRenderer> spriteRenderer;
};

}
