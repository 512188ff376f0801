#pragma once
#include "tessary/Tessary.h"

namespace engine {
class Image;
class Material;
class Sprite;
class SpriteRenderer;
}

namespace Tessary::Collection {

/// A small round sign on a kap with the icon of a colour. It is made of images on a canvas, or of renderers
/// in the world.
class KapColorIcon : public Component {
public:
    void SetBackgroundImage(Asset<engine::Sprite> sprite);
    Asset<engine::Sprite> GetBackgroundImage() const;
    void SetBackgroundMaterial(Asset<engine::Material> material);
    /// Back to the authored one.
    void ResetBackgroundMaterial();

    void SetIconImage(Asset<engine::Sprite> sprite);
    Asset<engine::Sprite> GetIconImage() const;
    void EnableIconImage(bool enable);

    // Nothing happens on a sign that cannot be highlighted.
    void SetHighlightMaterial(Asset<engine::Material> material);
    void EnableHighlight(bool enable);
    void SetHighlightAlpha(float alpha);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::Image> colorBackgroundImage;
    Ref<engine::Image> iconImage;
    Ref<engine::Image> highlightImage;
    Ref<engine::SpriteRenderer> colorBackground;
    Ref<engine::SpriteRenderer> icon;

    Asset<engine::Material> initBackgroundMaterial;
};

}
