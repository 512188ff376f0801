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
        AddSprite(list, state, *sprite,
                  {.world = Flipped(), .area = Area(), .fit = fit, .color = Packed(color)});
        return;
    }
    UpdateCorners();
    list.AddQuad(state, corners, sprite->uvMin, sprite->uvMax, Packed(color));
}

Rectangle SpriteRenderer::Area() const {
    if (size != vec2(0)) return {-sprite->pivot / sprite->size * size, size};
    return {(sprite->drawn.min - sprite->pivot) / Sprite::PixelsPerUnit,
            sprite->drawn.size / Sprite::PixelsPerUnit};
}

void SpriteRenderer::UpdateCorners() {
    const Shape wanted{sprite.Get(), size, Object().PlaceVersion(), flipX, flipY};
    if (shape == wanted) return;
    shape = wanted;
    const mat4& world = Object().World();
    const Rectangle area = Area();
    const vec3 right = vec3(world[0]) * (flipX ? -1.0f : 1.0f), up = vec3(world[1]) * (flipY ? -1.0f : 1.0f);
    const vec3 across = right * area.size.x, upwards = up * area.size.y;
    corners[0] = vec3(world[3]) + right * area.min.x + up * area.min.y;
    corners[1] = corners[0] + upwards;
    corners[2] = corners[1] + across;
    corners[3] = corners[0] + across;
    const vec3 diagonal = across + upwards, other = across - upwards;
    centre = corners[0] + diagonal * 0.5f;
    squaredRadius = std::max(glm::dot(diagonal, diagonal), glm::dot(other, other)) / 4;
}

bool SpriteRenderer::ReachesInto(const Frustum& picture) {
    if (!sprite) return false;
    UpdateCorners();
    return picture.Reaches(centre, squaredRadius);
}

Bounds SpriteRenderer::WorldBounds() const {
    const vec3 position = Object().Position();
    if (!sprite) return {position, position};
    const vec2 drawn = DrawnSize();
    return BoundsAround(Corners(Flipped(), {-sprite->pivot / sprite->size * drawn, drawn}), 0, position);
}

}
