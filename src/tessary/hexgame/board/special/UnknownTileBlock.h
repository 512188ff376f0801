#pragma once
#include "tessary/hexgame/board/special/TileBlockBase.h"

namespace Tessary::HexGame::Tiles {

/// Hides what lies on a tile under a question mark. A hit reveals it.
class UnknownTileBlock : public TileBlockBase {
public:
    Tiles::TileBlockType TileBlockType() const override { return Tiles::TileBlockType::UnknownBlock; }

    void SetAsTutorialObject(TutorialController& tutorialController) override;
    void SetCustomTutorialOverlayAlpha(float alpha) override;
    void RemoveAsTutorialObject() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    void ApplyTileVisuals(TileBase& tile) override;
    void SetBlockVisibilityFraction(float fraction) override;
    void RemoveTileVisuals(TileBase& tile, Action callback, bool animate) override;

private:
    Asset<engine::Material> unknownOverlayTileMaterial;
    Ref<engine::SpriteRenderer> questionMark;
    /// Darkens the question mark in tutorials.
    Ref<engine::SpriteRenderer> questionMarkOverlay;
    float blockRemoveTime = 0.5f;
    Asset<engine::Material> initTileMaterial;
};

}
