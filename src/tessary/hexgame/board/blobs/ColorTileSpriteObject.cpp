#include "tessary/hexgame/board/blobs/ColorTileSpriteObject.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/light/LessonLight.h"

namespace Tessary::HexGame::Tiles {

using engine::Color;

namespace {
const engine::Registered<ColorTileSpriteObject> registered{"ColorTileSpriteObject"};
}

void ColorTileSpriteObject::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("spriteRenderer", spriteRenderer);
    field("overlaySpriteRenderer", overlaySpriteRenderer);
}

Asset<engine::Sprite> ColorTileSpriteObject::Icon() const {
    return spriteRenderer->sprite;
}

void ColorTileSpriteObject::Init() {
    overlaySpriteRenderer->sprite = spriteRenderer->sprite;
    RemoveAsTutorialObject();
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

void ColorTileSpriteObject::SetAsTutorialObject(LessonLight& light) {
    overlaySpriteRenderer->material = light.OverlayMaterial();
    overlaySpriteRenderer->Object().SetActive(true);
}

float ColorTileSpriteObject::GetTutorialOverlayAlpha() const {
    return overlaySpriteRenderer->GetColor().a;
}

void ColorTileSpriteObject::SetCustomTutorialOverlayAlpha(float alpha) {
    overlaySpriteRenderer->SetColor(Color().WithAlpha(alpha));
}

void ColorTileSpriteObject::RemoveAsTutorialObject() {
    overlaySpriteRenderer->Object().SetActive(false);
}

}
