#include "tessary/hexgame/board/special/IceTileBlock.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/board/blobs/ColorTileObjectBase.h"
#include "tessary/hexgame/board/OccupiedColorTile.h"
#include "tessary/hexgame/board/TileReferences.h"
#include "tessary/hexgame/presentation/tutorial/TutorialController.h"

namespace Tessary::HexGame::Tiles {

using engine::Color;

namespace {

const engine::Registered<IceTileBlock> registered{"IceTileBlock"};

void EnableAnimator(TileBase& tile, bool isEnabled) {
    if (auto* colorTile = dynamic_cast<OccupiedColorTile*>(&tile))
        colorTile->TileObject().EnableAnimator(isEnabled);
}

}

void IceTileBlock::Fields(engine::FieldVisitor& field) {
    TileBlockBase::Fields(field);
    field("iceOverlayTileMaterial", iceOverlayTileMaterial);
    field("iceLayerRenderer", iceLayerRenderer);
    field("iceLayerOverlayRenderer", iceLayerOverlayRenderer);
    field("iceRemoveTime", iceRemoveTime);
}

void IceTileBlock::ApplyTileVisuals(TileBase& tile) {
    engine::SpriteRenderer& body = *tile.References().tileRenderer;
    ApplyOverlayMaterial(body, initTileMaterial, iceOverlayTileMaterial);
    tile.AddLayerObject(*iceLayerRenderer, true);
    tile.AddLayerObject(*iceLayerOverlayRenderer, true);
    iceLayerRenderer->Object().SetRotation(body.Object().Rotation());
    iceLayerRenderer->Object().SetLocalScale(body.Object().LocalScale());
    EnableAnimator(tile, false);
}

void IceTileBlock::SetBlockVisibilityFraction(float fraction) {
    UpdateMaterialAlpha(*parentTile->References().tileRenderer, fraction);
    iceLayerRenderer->SetColor(Color().WithAlpha(fraction));
    SetCustomTutorialOverlayAlpha(tutorialOverlayAlpha);
}

void IceTileBlock::RemoveTileVisuals(TileBase& tile, Action callback, bool animate) {
    Disappear(animate ? iceRemoveTime : 0, {this, [this, &tile, callback] {
                                                Thaw(tile);
                                                callback();
                                            }});
}

void IceTileBlock::Thaw(TileBase& tile) {
    RemoveOverlayMaterial(*tile.References().tileRenderer, initTileMaterial);
    tile.RemoveLayerObject(*iceLayerRenderer);
    tile.RemoveLayerObject(*iceLayerOverlayRenderer);
    EnableAnimator(tile, true);
}

void IceTileBlock::SetAsTutorialObject(TutorialController& tutorialController) {
    iceLayerOverlayRenderer->material = tutorialController.OverlayMaterial();
    iceLayerOverlayRenderer->Object().SetActive(true);
}

void IceTileBlock::SetCustomTutorialOverlayAlpha(float alpha) {
    tutorialOverlayAlpha = alpha;
    iceLayerOverlayRenderer->SetColor(Color().WithAlpha(iceLayerRenderer->GetColor().a * alpha));
}

void IceTileBlock::RemoveAsTutorialObject() {
    iceLayerOverlayRenderer->Object().SetActive(false);
}

}
