#include "tessary/hexgame/board/tiles/TileBlockBase.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "tessary/hexgame/board/tiles/TileReferences.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::PropertyId uvRemapId("_UVRemap");
const engine::PropertyId overlayAlphaId("_OverlayAlpha");
}

void TileBlockBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("touchSfx", touchSfx);
}

void TileBlockBase::ApplyOnTile(TileBase& tile) {
    parentTile = tile;
    tile.PutBlock(TileBlockType(), InitLifeCount());
    Object().SetParent(&tile.Object());
    Object().SetLocalPosition(vec3(0));
    ApplyTileVisuals(tile);
}

void TileBlockBase::RemoveFromTile(bool immediate) {
    animateTweenId.Cancel();
    if (parentTile) RemoveTileVisuals(*parentTile, {}, false);
    if (immediate) {
        Object().DestroyNow();
    } else {
        Object().Destroy();
    }
}

bool TileBlockBase::TryDestroy() {
    if (!parentTile || !parentTile->HitBlock()) return false;
    OnDestroyed(this);
    animateTweenId.Cancel();
    RemoveTileVisuals(*parentTile, {this, [this] { Object().Destroy(); }}, true);
    return true;
}

void TileBlockBase::Appear(float time) {
    animateTweenId.Cancel();
    SetBlockVisibilityFraction(0);
    animateTweenId =
        engine::Tween::Value(this, 0.0f, 1.0f, time, {this, &TileBlockBase::SetBlockVisibilityFraction});
}

// --- looks ---------------------------------------------------------------------------------------

void TileBlockBase::ApplyTileVisuals(TileBase& tile) {
    engine::SpriteRenderer& body = *tile.References().tileRenderer;
    initTileMaterial = std::exchange(body.material, overlayTileMaterial);
    const engine::Rectangle area = body.sprite->TextureArea();
    body.properties.Set(uvRemapId, engine::vec4(area.min, area.size));
    body.properties.Set(overlayAlphaId, 1.0f);
    tile.AddLayerObject(*layerRenderer, true);
}

void TileBlockBase::SetBlockVisibilityFraction(float fraction) {
    parentTile->References().tileRenderer->properties.Set(overlayAlphaId, fraction);
    layerRenderer->SetColor(engine::Color().WithAlpha(fraction));
}

void TileBlockBase::RemoveTileVisuals(TileBase& tile, Action callback, bool animate) {
    const Action end{this, [this, &tile, callback] {
                         UncoverTile(tile);
                         callback();
                     }};
    if (!animate || removeTime <= 0) return end();
    animateTweenId = engine::Tween::Value(this, 1.0f, 0.0f, removeTime,
                                          {this, &TileBlockBase::SetBlockVisibilityFraction}, {.onEnd = end});
}

void TileBlockBase::UncoverTile(TileBase& tile) {
    engine::SpriteRenderer& body = *tile.References().tileRenderer;
    body.material = std::exchange(initTileMaterial, nullptr);
    body.properties.Clear();
    tile.RemoveLayerObject(*layerRenderer);
}

}
