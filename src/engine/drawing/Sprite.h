#pragma once
#include "engine/authored/Asset.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"

namespace engine {

/// A picture in an atlas, loaded by its name: `Asset<Sprite>::Load("ui/pause")`. Lengths are in art pixels,
/// 100 to a world unit; a missing one shows as a pink checkerboard.
class Sprite final : public AssetBase {
public:
    static constexpr float PixelsPerUnit = 100;

    /// The whole picture, also where nothing is drawn.
    vec2 size{0};
    /// From the lower left corner of `size`: the point by which the sprite is held and turned.
    vec2 pivot{0};
    /// Where the pivot lies from the origin of the set that the sprite is a part of.
    vec2 place{0};
    /// The packed part of `size`.
    Rectangle drawn;
    /// Left, bottom, right, top margins that keep their size when the sprite is stretched.
    vec4 border{0};
    /// Of the packed part: lower left and upper right corner in the texture, 0 to 1, y from the top of the
    /// texture.
    vec2 uvMin{0};
    vec2 uvMax{1};

    /// Its pixels are read when it is first drawn. Nothing once a texture from outside was destroyed.
    Texture* GetTexture() const { return texture.Get(); }
    /// The packed part in its texture, 0 to 1 from the lower left corner: what shaders know as `_UVRemap`,
    /// and what the offset of a texture that scrolls over the sprite counts from.
    Rectangle TextureArea() const { return {{uvMin.x, 1 - uvMin.y}, {uvMax.x - uvMin.x, uvMin.y - uvMax.y}}; }

    /// A whole texture as a sprite, held at its centre.
    static Asset<Sprite> FromTexture(Texture& texture);

private:
    friend class SpriteLibrary;
    Ref<Texture> texture;
};

}
