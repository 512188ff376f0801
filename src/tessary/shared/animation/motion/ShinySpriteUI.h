#pragma once
#include "engine/ui/Image.h"
#include "tessary/shared/animation/motion/ShinySpriteBase.h"

namespace Tessary::Shared {

/// A gleam over an image, which gets a material of its own.
class ShinySpriteUI : public ShinySpriteBase {
public:
    Asset<engine::Sprite> Sprite() const override { return image->GetSprite(); }
    Asset<engine::Material> SpriteMaterial() const override { return image->material; }
    void SetSprite(const Asset<engine::Sprite>& sprite) override { image->SetSprite(sprite); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void InitMaterial(const Asset<engine::Material>& material) override;
    void OnSetTextureOffset(vec2 offset) override;

private:
    Ref<engine::Image> image;
    Asset<engine::Material> mat;
};

}
