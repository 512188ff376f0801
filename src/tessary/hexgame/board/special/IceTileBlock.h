#pragma once
#include "tessary/hexgame/board/special/TileBlockBase.h"

namespace Tessary::HexGame::Tiles {

/// Freezes a tile: it can be seen, but stands still until a hit breaks the ice.
class IceTileBlock : public TileBlockBase {
public:
    Tiles::TileBlockType TileBlockType() const override { return Tiles::TileBlockType::IceBlock; }

    void SetAsTutorialObject(TutorialController& tutorialController) override;
    void SetCustomTutorialOverlayAlpha(float alpha) override;
    void RemoveAsTutorialObject() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void ApplyTileVisuals(TileBase& tile) override;
    void SetBlockVisibilityFraction(float fraction) override;
    void RemoveTileVisuals(TileBase& tile, Action callback, bool animate) override;

private:
    void Thaw(TileBase& tile);

    Asset<engine::Material> iceOverlayTileMaterial;
    Ref<engine::SpriteRenderer> iceLayerRenderer;
    /// Darkens the ice in tutorials.
    Ref<engine::SpriteRenderer> iceLayerOverlayRenderer;
    float iceRemoveTime = 0.5f;
    Asset<engine::Material> initTileMaterial;
};

}
