#pragma once
#include "engine/objects/routines/Tween.h"
#include "tessary/hexgame/board/tiles/TileBase.h"

namespace engine {
class AudioClip;
class Material;
}

namespace Tessary::HexGame::Tiles {

/// The picture of a block on a tile. What the block still takes is known to its tile.
class TileBlockBase : public Component {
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
    /// How it sounds under a finger.
    const Asset<engine::AudioClip>& TouchSfx() const { return touchSfx; }
    ivec3 Cell() const { return parentTile->Cell(); }

    void Fields(engine::FieldVisitor& field) override;

protected:
    virtual void ApplyTileVisuals(TileBase& tile);
    virtual void RemoveTileVisuals(TileBase& tile, Action callback, bool animate);
    /// Gives the tile its own look back.
    virtual void UncoverTile(TileBase& tile);

    /// Lies over the tile's body while the block is there.
    Asset<engine::Material> overlayTileMaterial;
    Ref<engine::SpriteRenderer> layerRenderer;
    float removeTime = 0.5f;

    Ref<TileBase> parentTile;
    engine::TweenSlot animateTweenId;

private:
    /// From 0 to 1.
    void SetBlockVisibilityFraction(float fraction);

    Asset<engine::AudioClip> touchSfx;
    Asset<engine::Material> initTileMaterial;
};

}
