#include "tessary/hexgame/board/tiles/TileLook.h"

#include "engine/drawing/SpriteRenderer.h"
#include "tessary/hexgame/board/blobs/ColorTileSpriteObject.h"
#include "tessary/hexgame/board/tiles/OccupiedColorTile.h"
#include "tessary/hexgame/effects/HitParticle.h"

namespace Tessary::HexGame::Tiles {

vec3 Dress(HitParticle& particle, const TileBase& tile) {
    const auto* colorTile = dynamic_cast<const OccupiedColorTile*>(&tile);
    if (!colorTile) return tile.Object().Position();

    const ColorTileObjectBase& look = colorTile->TileObject();
    if (const auto* picture = dynamic_cast<const ColorTileSpriteObject*>(&look)) {
        particle.SetSprite(picture->SpriteRenderer(), 1);
        return picture->SpriteRenderer().Object().Position();
    }
    particle.SetSprite(colorTile->Icon(), look.Object().LocalScale().x);
    return tile.Object().Position();
}

}
