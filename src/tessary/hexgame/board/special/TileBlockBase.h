#pragma once
#include "engine/time/Tween.h"
#include "tessary/hexgame/board/TileBase.h"

namespace engine {
class Material;
}

namespace Tessary::HexGame::Tiles {

/// The picture of a block on a tile. What the block still takes is known to its tile.
class TileBlockBase : public Component, public ITutorialObject {
public:
    /// A hit has taken its last life.
    Event<TileBlockBase*> OnDestroyed;

    virtual int InitLifeCount() const { return 1; }
    virtual Tiles::TileBlockType TileBlockType() const = 0;

    void ApplyOnTile(TileBase& tile);
    /// Without a trace, to make room for another block.
    void RemoveFromTile(bool immediate);
    /// Takes a hit. When that was the last one, the block leaves the tile and melts.
    bool TryDestroy();
    void Appear(float time);
    ivec3 Cell() const { return parentTile->Cell(); }

    float GetTutorialOverlayAlpha() const override { return tutorialOverlayAlpha; }
    void SetCustomTutorialOverlayAlpha(float alpha) override { tutorialOverlayAlpha = alpha; }

protected:
    virtual void ApplyTileVisuals(TileBase& tile) = 0;
    /// From 0 to 1.
    virtual void SetBlockVisibilityFraction(float fraction) = 0;
    virtual void RemoveTileVisuals(TileBase& tile, Action callback, bool animate) = 0;

    /// Becomes invisible, at once without time.
    void Disappear(float time, Action onEnd);
    /// Lays a picture over the renderer's sprite until it gets `initMaterial` back.
    static void ApplyOverlayMaterial(engine::SpriteRenderer& renderer, Asset<engine::Material>& initMaterial,
                                     const Asset<engine::Material>& overlayMaterial);
    static void UpdateMaterialAlpha(engine::SpriteRenderer& renderer, float alpha);
    static void RemoveOverlayMaterial(engine::SpriteRenderer& renderer,
                                      Asset<engine::Material>& initMaterial);

    Ref<TileBase> parentTile;
    engine::TweenId animateTweenId = engine::NoTween;
    float tutorialOverlayAlpha = 1;
};

}
