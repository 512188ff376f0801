#pragma once
#include "engine/drawing/Material.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// A sprite over which a gleam can run. Its material draws the picture "_ScrollTex" over it, which slides
/// along one axis or both; at rest it lies beside the sprite.
class ShinySpriteBase : public Component {
public:
    virtual Asset<engine::Sprite> Sprite() const = 0;
    virtual Asset<engine::Material> SpriteMaterial() const = 0;
    virtual void SetSprite(const Asset<engine::Sprite>& sprite) = 0;

    void Init();
    /// Also whenever the sprite changes: the way of the gleam depends on it.
    void Init(const Asset<engine::Sprite>& sprite);

    /// One gleam in place of one that is under way, whose callback is dropped.
    void Shine(float time, float delay = 0, engine::Easing ease = {}, Action callback = {});
    void CancelShine();

    void Fields(engine::FieldVisitor& field) override;

protected:
    /// Of the gleam: scale and offset, as x, y, x, y.
    static const engine::PropertyId ScrollTexOffset;

    void OnWake() override;
    virtual void InitMaterial(const Asset<engine::Material>& material) = 0;
    virtual void OnSetTextureOffset(vec2 offset) = 0;

    vec2 tiling{1};

private:
    void SetUp(const engine::Sprite& sprite, const Asset<engine::Material>& material);
    void SetTextureOffset(vec2 offset);
    void Sweep(int axis, engine::TweenSlot& id, float time, const engine::TweenOptions& options);

    bool initOnAwake = true;
    bool isXOffset = false;
    bool isYOffset = true;
    bool isInitialized = false;
    vec2 startOffset{0};
    vec2 endOffset{0};
    vec2 currentOffset{0};
    engine::TweenSlot xTweenId;
    engine::TweenSlot yTweenId;
};

}
