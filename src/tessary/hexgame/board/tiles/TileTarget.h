#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class SpriteRenderer;
}

namespace Tessary::HexGame::Tiles {

/// A ring around a tile that fades in and out: the tile's selection outline, or the mark of an enemy.
class TileTarget : public Component {
public:
    void Show(const engine::Color& color, float time);
    void Hide(float time);
    bool IsShown() const { return isShown; }
    /// The tile's own fade, over the marker's colour.
    void SetAlphaMultiplier(float newAlpha);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void SetTargetColor(const engine::Color& target, float time, Action callback);
    void SetColor(const engine::Color& color);

    Ref<engine::SpriteRenderer> targetBack;
    Ref<engine::SpriteRenderer> targetFront;
    engine::Color targetColor;
    engine::TweenSlot colorTweenId;
    float alpha = 1;
    bool isShown = false;
};

}
