#include "tessary/hexgame/board/tiles/TileTarget.h"

#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<TileTarget> registered{"TileTarget"};
}

void TileTarget::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("targetBack", targetBack);
    field("targetFront", targetFront);
}

void TileTarget::OnWake() {
    targetColor = targetBack->GetColor();
}

void TileTarget::Show(const engine::Color& color, float time) {
    isShown = true;
    Object().SetActive(true);
    targetColor = color.WithAlpha(targetColor.a);
    SetTargetColor(color, time, {});
}

void TileTarget::Hide(float time) {
    isShown = false;
    SetTargetColor(targetColor.WithAlpha(0), time, {this, [this] { Object().SetActive(false); }});
}

void TileTarget::SetAlphaMultiplier(float newAlpha) {
    alpha = newAlpha;
    SetColor(targetColor);
}

void TileTarget::SetTargetColor(const engine::Color& target, float time, Action callback) {
    colorTweenId.Cancel();
    if (time <= 0) {
        SetColor(target);
        callback();
        return;
    }
    colorTweenId = engine::Tween::Value(this, targetColor, target, time, {this, &TileTarget::SetColor},
                                        {.onEnd = std::move(callback)});
}

void TileTarget::SetColor(const engine::Color& color) {
    targetColor = color;
    const engine::Color shown = color.WithAlpha(color.a * alpha);
    targetBack->SetColor(shown);
    targetFront->SetColor(shown);
}

}
