#include "tessary/hexgame/board/special/UnknownTileBlock.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<UnknownTileBlock> registered{"UnknownTileBlock"};
}

void UnknownTileBlock::Fields(engine::FieldVisitor& field) {
    TileBlockBase::Fields(field);
    field("unknownOverlayTileMaterial", overlayTileMaterial);
    field("questionMark", layerRenderer);
    field("blockRemoveTime", removeTime);
}

void UnknownTileBlock::ApplyTileVisuals(TileBase& tile) {
    TileBlockBase::ApplyTileVisuals(tile);
    layerRenderer->Object().SetLocalAngles({TilemapHelper::ObjectTilemapRotation(), 0, 0});
    if (auto* colorTile = dynamic_cast<OccupiedColorTile*>(&tile)) colorTile->TileObject().Hide();
}

void UnknownTileBlock::RemoveTileVisuals(TileBase& tile, Action callback, bool animate) {
    if (auto* colorTile = dynamic_cast<OccupiedColorTile*>(&tile))
        colorTile->TileObject().Show(animate ? removeTime : 0, engine::Ease::OutBack);
    TileBlockBase::RemoveTileVisuals(tile, std::move(callback), animate);
}

}
