#include "tessary/shared/animation/motion/ShinySpriteBase.h"

namespace Tessary::Shared {

const engine::PropertyId ShinySpriteBase::ScrollTexOffset("_ScrollTex_ST");

void ShinySpriteBase::OnWake() {
    if (initOnAwake) Init();
}

void ShinySpriteBase::Init() {
    SetUp(*Sprite(), SpriteMaterial());
}

void ShinySpriteBase::Init(const Asset<engine::Sprite>& sprite) {
    SetSprite(sprite);
    SetUp(*sprite, SpriteMaterial());
}

void ShinySpriteBase::SetUp(const engine::Sprite& sprite, const Asset<engine::Material>& material) {
    InitMaterial(material);
    const engine::vec4 scaleAndOffset = material->properties.GetVector(ScrollTexOffset, {1, 1, 0, 0});
    tiling = {scaleAndOffset.x, scaleAndOffset.y};

    // At rest the gleam lies just beside the sprite, on one side before a sweep and far on the other side
    // after it.
    const engine::Rectangle area = sprite.TextureArea();
    startOffset = endOffset = -tiling * area.min;
    if (isXOffset) {
        startOffset.x += tiling.x;
        endOffset.x -= tiling.x * area.size.x;
    }
    if (isYOffset) {
        startOffset.y -= tiling.y * area.size.y;
        endOffset.y += tiling.y;
    }
    SetTextureOffset(startOffset);
    isInitialized = true;
}

void ShinySpriteBase::SetTextureOffset(vec2 offset) {
    currentOffset = offset;
    OnSetTextureOffset(offset);
}

void ShinySpriteBase::Shine(float time, float delay, engine::Easing ease, Action callback) {
    // With two axes the callback waits for the second.
    const bool hasBoth = isXOffset && isYOffset;
    engine::TweenOptions options{.delay = delay, .easing = std::move(ease)};
    if (!hasBoth) options.onEnd = callback;
    if (isXOffset) Sweep(0, xTweenId, time, options);
    if (hasBoth) options.onEnd = std::move(callback);
    if (isYOffset) Sweep(1, yTweenId, time, options);
}

void ShinySpriteBase::Sweep(int axis, engine::TweenSlot& id, float time,
                            const engine::TweenOptions& options) {
    id.Cancel();
    const auto step = [this, axis](float value) {
        vec2 offset = currentOffset;
        offset[axis] = value;
        SetTextureOffset(offset);
    };
    id = engine::Tween::Value<float>(this, startOffset[axis], endOffset[axis], time, {this, step}, options);
}

void ShinySpriteBase::CancelShine() {
    if (!isInitialized) return;
    xTweenId.Cancel();
    yTweenId.Cancel();
    SetTextureOffset(startOffset);
}

void ShinySpriteBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("initOnAwake", initOnAwake);
    field("isXOffset", isXOffset);
    field("isYOffset", isYOffset);
}

}
