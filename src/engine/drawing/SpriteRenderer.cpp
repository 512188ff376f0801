#include "engine/drawing/SpriteRenderer.h"

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
const Registered<SpriteRenderer> registered{"SpriteRenderer"};
}

void SpriteRenderer::Fields(FieldVisitor& field) {
    Renderer::Fields(field);
    field("sprite", sprite);
    field("flipX", flipX);
    field("flipY", flipY);
    field("size", size);
    field("fit", fit);
}

vec2 SpriteRenderer::DrawnSize() const {
    if (size != vec2(0) || !sprite) return size;
    return sprite->size / Sprite::PixelsPerUnit;
}

mat4 SpriteRenderer::Flipped() const {
    mat4 world = Object().World();
    if (flipX) world[0] = -world[0];
    if (flipY) world[1] = -world[1];
    return world;
}

void SpriteRenderer::Draw(DrawList& list, DrawState state) {
    if (!sprite || color.a <= 0) return;
    state.texture = sprite->GetTexture();
    if (!state.texture) return;

    if (size != vec2(0)) {
        const vec2 pivot = sprite->pivot / sprite->size;
        AddSprite(list, state, Flipped(), *sprite, {-pivot * size, size}, fit, Sprite::PixelsPerUnit,
                  Packed(color));
        return;
    }
    const Shape wanted{sprite.Get(), Object().PlaceVersion(), flipX, flipY};
    if (shape != wanted) {
        shape = wanted;
        const Rectangle& drawn = sprite->drawn;
        corners = Corners(Flipped(), {(drawn.min - sprite->pivot) / Sprite::PixelsPerUnit,
                                      drawn.size / Sprite::PixelsPerUnit});
    }
    list.AddQuad(state, corners, sprite->uvMin, sprite->uvMax, Packed(color));
}

Bounds SpriteRenderer::WorldBounds() const {
    const vec3 position = Object().Position();
    if (!sprite) return {position, position};
    const vec2 drawn = DrawnSize();
    return BoundsAround(Corners(Flipped(), {-sprite->pivot / sprite->size * drawn, drawn}), 0, position);
}

}
