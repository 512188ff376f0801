#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"

#include "engine/drawing/Sprite.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/rules/BoardPlan.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<OccupiedColorTile> registered{"OccupiedColorTile"};
}

void OccupiedColorTile::Fields(engine::FieldVisitor& field) {
    TileBase::Fields(field);
    field("colorType", colorType);
    field("tileObject", tileObject);
}

Asset<engine::Sprite> OccupiedColorTile::Icon() const {
    return tileObject->Icon();
}

TileTraits OccupiedColorTile::InitTraits() const {
    return TraitsOf(colorType);
}

void OccupiedColorTile::Init(TileBoard& newBoard, ivec3 cell) {
    tileObject->Init();
    TileBase::Init(newBoard, cell);
}

void OccupiedColorTile::Preview(float rotation, std::optional<ivec3> cell) {
    TileBase::Preview(rotation, cell);
    // It stands upright on its tilted tile.
    tileObject->Object().SetRotation(engine::quat(1, 0, 0, 0));
}

void OccupiedColorTile::SetSpritesAlpha(float newAlpha) {
    TileBase::SetSpritesAlpha(newAlpha);
    tileObject->SetAlpha(newAlpha);
}

void OccupiedColorTile::Tickle() {
    tileObject->Laugh();
}

}
