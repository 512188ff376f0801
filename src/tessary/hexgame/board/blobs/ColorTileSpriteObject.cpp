#include "tessary/hexgame/board/blobs/ColorTileSpriteObject.h"

#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::HexGame::Tiles {

using engine::Color;

namespace {
const engine::Registered<ColorTileSpriteObject> registered{"ColorTileSpriteObject"};
}

void ColorTileSpriteObject::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("spriteRenderer", spriteRenderer);
}

Asset<engine::Sprite> ColorTileSpriteObject::Icon() const {
    return spriteRenderer->sprite;
}

void ColorTileSpriteObject::SetAlpha(float alpha) {
    spriteRenderer->SetColor(Color().WithAlpha(alpha));
}

void ColorTileSpriteObject::Hide() {
    initScale = Object().LocalScale();
    Object().SetLocalScale(0);
}

void ColorTileSpriteObject::Show(float time, const engine::Easing& ease) {
    if (time <= 0) return Object().SetLocalScale(initScale);
    engine::Tween::Scale(Object(), initScale, time, {.easing = ease});
}

}
