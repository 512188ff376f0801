#include "tessary/hexgame/board/tiles/TileReferences.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "tessary/hexgame/board/TileLayersSorting.h"
#include "tessary/hexgame/board/tiles/TileTarget.h"
#include "tessary/shared/animation/motion/Wobble.h"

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
    field("highlightRenderer", highlightRenderer);
    field("wobble", wobble);
    field("touchSfx", touchSfx);
    field("icon", icon);
    field("iconScaleMultiplier", iconScaleMultiplier);
}

}
