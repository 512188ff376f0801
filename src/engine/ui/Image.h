#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/LayoutElement.h"

namespace engine {

/// A picture in a rectangle.
class Image : public Graphic, public ILayoutItem {
public:
    enum class Type {
        /// Stretched over the rectangle.
        Simple,
        /// The sprite's border keeps its size, only the inside is stretched.
        Sliced,
        /// Repeated from the lower left in its own size.
        Tiled,
        /// As much of it as `fillAmount` says.
        Filled
    };
    enum class FillFrom {
        Left,
        Right,
        Bottom,
        Top,
        /// Clockwise from above, like a clock; `CounterClock` the other way round.
        Clock,
        CounterClock
    };

    Asset<Sprite> GetSprite() const { return sprite; }
    void SetSprite(Asset<Sprite> newSprite);
    /// Shows instead of the sprite until it is cleared.
    void SetOverrideSprite(Asset<Sprite> newSprite);
    Asset<Sprite> GetOverrideSprite() const { return overrideSprite; }

    Type GetType() const { return type; }
    void SetType(Type newType);
    float FillAmount() const { return fillAmount; }
    /// 0 to 1.
    void SetFillAmount(float amount);
    /// Whether the sprite is shown as large as it fits in its own shape, in the middle.
    bool KeepsAspect() const { return keepsAspect; }
    void SetKeepsAspect(bool keeps);
    /// That of the sprite.
    float PreferredLength(int axis) const override;

    void Fields(FieldVisitor& field) override;

protected:
    void Fill(DrawList& list, DrawState state, float pixelsPerUnit) override;

private:
    const Sprite* Shown() const;

    Asset<Sprite> sprite;
    Asset<Sprite> overrideSprite;
    Type type = Type::Simple;
    FillFrom fillFrom = FillFrom::Left;
    float fillAmount = 1;
    bool keepsAspect = false;
};

/// A whole texture in a rectangle: pictures from outside, or made by code.
class RawImage : public Graphic {
public:
    Texture* GetTexture() const { return texture.Get(); }
    /// Shows nothing but its colour without a texture, and nothing at all once the texture was destroyed.
    void SetTexture(Texture* newTexture);

protected:
    void Fill(DrawList& list, DrawState state, float pixelsPerUnit) override;

private:
    Ref<Texture> texture;
    bool hadTexture = false;
};

}
