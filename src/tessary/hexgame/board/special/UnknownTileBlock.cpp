#include "tessary/hexgame/board/special/UnknownTileBlock.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/board/grid/TilemapHelper.h"
#include "tessary/hexgame/board/OccupiedColorTile.h"
#include "tessary/hexgame/board/TileReferences.h"
#include "tessary/hexgame/presentation/tutorial/TutorialController.h"

namespace Tessary::HexGame::Tiles {

using engine::Color;

namespace {
const engine::Registered<UnknownTileBlock> registered{"UnknownTileBlock"};
}

void UnknownTileBlock::Fields(engine::FieldVisitor& field) {
    TileBlockBase::Fields(field);
    field("unknownOverlayTileMaterial", unknownOverlayTileMaterial);
    field("questionMark", questionMark);
    field("questionMarkOverlay", questionMarkOverlay);
    field("blockRemoveTime", blockRemoveTime);
}

void UnknownTileBlock::ApplyTileVisuals(TileBase& tile) {
    ApplyOverlayMaterial(*tile.References().tileRenderer, initTileMaterial, unknownOverlayTileMaterial);
    tile.AddLayerObject(*questionMark, true);
    tile.AddLayerObject(*questionMarkOverlay, true);
    questionMark->Object().SetLocalAngles({TilemapHelper::ObjectTilemapRotation(), 0, 0});
    if (auto* colorTile = dynamic_cast<OccupiedColorTile*>(&tile)) colorTile->TileObject().Hide();
}

void UnknownTileBlock::SetBlockVisibilityFraction(float fraction) {
    UpdateMaterialAlpha(*parentTile->References().tileRenderer, fraction);
    questionMark->SetColor(Color().WithAlpha(fraction));
}

void UnknownTileBlock::RemoveTileVisuals(TileBase& tile, Action callback, bool animate) {
    const float time = animate ? blockRemoveTime : 0;
    if (auto* colorTile = dynamic_cast<OccupiedColorTile*>(&tile))
        colorTile->TileObject().Show(time, engine::Ease::OutBack);

    Disappear(time, {this, [this, &tile, callback] {
                         RemoveOverlayMaterial(*tile.References().tileRenderer, initTileMaterial);
                         tile.RemoveLayerObject(*questionMark);
                         tile.RemoveLayerObject(*questionMarkOverlay);
                         callback();
                     }});
}

void UnknownTileBlock::SetAsTutorialObject(TutorialController& tutorialController) {
    questionMarkOverlay->material = tutorialController.OverlayMaterial();
    questionMarkOverlay->Object().SetActive(true);
}

void UnknownTileBlock::SetCustomTutorialOverlayAlpha(float alpha) {
    tutorialOverlayAlpha = alpha;
    questionMarkOverlay->SetColor(Color().WithAlpha(alpha));
}

void UnknownTileBlock::RemoveAsTutorialObject() {
    questionMarkOverlay->Object().SetActive(false);
}

}
