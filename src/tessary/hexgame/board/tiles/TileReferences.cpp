#include "tessary/hexgame/board/tiles/TileReferences.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/board/TileLayersSorting.h"
#include "tessary/hexgame/board/tiles/TileTarget.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::Registered<TileReferences> registered{"TileReferences"};
}

void TileReferences::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("layersSorting", layersSorting);
    field("hexTile", hexTile);
    field("tileRenderer", tileRenderer);
    field("tileShadowRenderer", tileShadowRenderer);
    field("tileSelectionOutline", tileSelectionOutline);
    field("enemyTarget", enemyTarget);
    field("overlayRenderer", overlayRenderer);
    field("overlayShadowRenderer", overlayShadowRenderer);
    field("highlightRenderer", highlightRenderer);
    field("icon", icon);
    field("iconScaleMultiplier", iconScaleMultiplier);
}

}
