#include "tessary/hexgame/board/special/IceTileBlock.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/board/tiles/TileReferences.h"

namespace Tessary::HexGame::Tiles {

namespace {

const engine::Registered<IceTileBlock> registered{"IceTileBlock"};

void EnableAnimator(TileBase& tile, bool isEnabled) {
    if (auto* colorTile = dynamic_cast<OccupiedColorTile*>(&tile))
        colorTile->TileObject().EnableAnimator(isEnabled);
}

}

void IceTileBlock::Fields(engine::FieldVisitor& field) {
    TileBlockBase::Fields(field);
    field("iceOverlayTileMaterial", overlayTileMaterial);
    field("iceLayerRenderer", layerRenderer);
    field("iceRemoveTime", removeTime);
}

void IceTileBlock::ApplyTileVisuals(TileBase& tile) {
    TileBlockBase::ApplyTileVisuals(tile);
    const SceneObject& body = tile.References().tileRenderer->Object();
    layerRenderer->Object().SetRotation(body.Rotation());
    layerRenderer->Object().SetLocalScale(body.LocalScale());
    EnableAnimator(tile, false);
}

void IceTileBlock::UncoverTile(TileBase& tile) {
    TileBlockBase::UncoverTile(tile);
    EnableAnimator(tile, true);
}

}
