#include "tessary/hexgame/board/special/TileBlockBase.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteRenderer.h"

namespace Tessary::HexGame::Tiles {

namespace {
const engine::PropertyId uvRemapId("_UVRemap");
const engine::PropertyId overlayAlphaId("_OverlayAlpha");
}

void TileBlockBase::ApplyOnTile(TileBase& tile) {
    parentTile = tile;
    tile.PutBlock(TileBlockType(), InitLifeCount());
    Object().SetParent(&tile.Object());
    Object().SetLocalPosition(vec3(0));
    ApplyTileVisuals(tile);
}

void TileBlockBase::RemoveFromTile(bool immediate) {
    engine::Tween::Cancel(animateTweenId);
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
    engine::Tween::Cancel(animateTweenId);
    RemoveTileVisuals(*parentTile, {this, [this] { Object().Destroy(); }}, true);
    return true;
}

void TileBlockBase::Appear(float time) {
    engine::Tween::Cancel(animateTweenId);
    SetBlockVisibilityFraction(0);
    animateTweenId =
        engine::Tween::Value(this, 0.0f, 1.0f, time, {this, &TileBlockBase::SetBlockVisibilityFraction});
}

void TileBlockBase::Disappear(float time, Action onEnd) {
    if (time <= 0) return onEnd();
    animateTweenId =
        engine::Tween::Value(this, 1.0f, 0.0f, time, {this, &TileBlockBase::SetBlockVisibilityFraction},
                             {.onEnd = std::move(onEnd)});
}

void TileBlockBase::ApplyOverlayMaterial(engine::SpriteRenderer& renderer,
                                         Asset<engine::Material>& initMaterial,
                                         const Asset<engine::Material>& overlayMaterial) {
    initMaterial = std::exchange(renderer.material, overlayMaterial);
    const engine::Rectangle area = renderer.sprite->TextureArea();
    renderer.properties.Set(uvRemapId, engine::vec4(area.min, area.size));
    UpdateMaterialAlpha(renderer, 1);
}

void TileBlockBase::UpdateMaterialAlpha(engine::SpriteRenderer& renderer, float alpha) {
    renderer.properties.Set(overlayAlphaId, alpha);
}

void TileBlockBase::RemoveOverlayMaterial(engine::SpriteRenderer& renderer,
                                          Asset<engine::Material>& initMaterial) {
    renderer.material = std::exchange(initMaterial, nullptr);
    renderer.properties.Clear();
}

}
