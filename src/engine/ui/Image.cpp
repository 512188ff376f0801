#include "engine/ui/Image.h"

#include "engine/authored/Fields.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/ImageShapes.h"

namespace engine {

namespace {
const Registered<Image> registeredImage{"Image"};
const Registered<RawImage> registeredRawImage{"RawImage"};

/// The largest rectangle of the sprite's shape in the middle of another.
Rectangle KeepAspect(const Rectangle& rect, vec2 shape) {
    if (shape.x <= 0 || shape.y <= 0) return rect;
    const vec2 scales = rect.size / shape;
    const vec2 size = shape * std::min(scales.x, scales.y);
    return {rect.min + (rect.size - size) * 0.5f, size};
}
}

void Image::Fields(FieldVisitor& field) {
    Graphic::Fields(field);
    field("sprite", sprite);
    field("type", type);
    field("fillFrom", fillFrom);
    field("fillAmount", fillAmount);
    field("keepsAspect", keepsAspect);
}

const Sprite* Image::Shown() const {
    return overrideSprite ? overrideSprite.Get() : sprite.Get();
}

void Image::SetSprite(Asset<Sprite> newSprite) {
    if (newSprite == sprite) return;
    sprite = std::move(newSprite);
    Redraw();
}

void Image::SetOverrideSprite(Asset<Sprite> newSprite) {
    if (newSprite == overrideSprite) return;
    overrideSprite = std::move(newSprite);
    Redraw();
}

void Image::SetType(Type newType) {
    if (std::exchange(type, newType) != newType) Redraw();
}

void Image::SetFillAmount(float amount) {
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (std::exchange(fillAmount, amount) != amount) Redraw();
}

void Image::SetKeepsAspect(bool keeps) {
    if (std::exchange(keepsAspect, keeps) != keeps) Redraw();
}

float Image::PreferredLength(int axis) const {
    const Sprite* shown = Shown();
    return shown ? shown->size[axis] : Object().LocalRect().size[axis];
}

void Image::Fill(DrawList& list, DrawState state, float pixelsPerUnit) {
    const Sprite* shown = Shown();
    if (!shown) return Graphic::Fill(list, state, pixelsPerUnit);
    state.texture = shown->GetTexture();
    if (!state.texture) return;

    const Rectangle room = Object().LocalRect();
    const Rectangle rect =
        keepsAspect && type != Type::Sliced && type != Type::Tiled ? KeepAspect(room, shown->size) : room;
    switch (type) {
        case Type::Simple:
            return AddStretched(list, state, *shown, rect);
        case Type::Sliced:
            return AddSliced(list, state, *shown, rect);
        case Type::Tiled:
            return AddTiled(list, state, *shown, rect);
        case Type::Filled:
            return AddFilled(list, state, *shown, rect, fillFrom, fillAmount);
    }
}

void RawImage::SetTexture(Texture* newTexture) {
    texture = newTexture;
    hadTexture = newTexture != nullptr;
    Redraw();
}

void RawImage::Fill(DrawList& list, DrawState state, float) {
    if (hadTexture && !texture) return;
    state.texture = texture.Get();
    const Rectangle rect = Object().LocalRect();
    const vec2 max = rect.Max();
    // Textures count from the top.
    list.AddQuad(state, {vec3(rect.min, 0), {rect.min.x, max.y, 0}, vec3(max, 0), {max.x, rect.min.y, 0}},
                 {0, 1}, {1, 0}, Packed(Color()));
}

}
