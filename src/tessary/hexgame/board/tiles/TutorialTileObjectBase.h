#pragma once
#include "tessary/hexgame/light/ITutorialObject.h"
#include "tessary/Tessary.h"

namespace engine {
class SpriteRenderer;
}

namespace Tessary::HexGame::Tiles {

/// What a tutorial lifts together with a tile.
class TutorialTileObjectBase : public Component, public ITutorialObject {};

/// Darkens by copies of the tile's sprites.
class SpriteRendererTutorialObject : public TutorialTileObjectBase {
public:
    void SetAsTutorialObject(LessonLight& light) override;
    float GetTutorialOverlayAlpha() const override { return overlayAlpha; }
    void SetCustomTutorialOverlayAlpha(float alpha) override;
    void RemoveAsTutorialObject() override;
    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<Ref<engine::SpriteRenderer>> overlayRenderers;
    float overlayAlpha = 1;
};

}
