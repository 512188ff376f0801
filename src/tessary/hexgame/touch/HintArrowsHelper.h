#pragma once
#include "tessary/hexgame/board/tiles/TileBase.h"

/// Arrows that bob over the tiles which a tutorial speaks of.
namespace Tessary::HexGame::HintArrowsHelper {

struct ArrowLook {
    /// From the middle of the cell.
    vec3 offset{0, 0.4f, -0.1f};
    /// How far it bobs, and the seconds of one way.
    float moveOffset = 0.2f;
    float moveTime = 1;
};
SceneObject& ShowArrowHint(const SceneObject& arrowPrefab, const Tiles::TileBase& tile,
                           const ArrowLook& look = {});

using Arrows = std::vector<Ref<SceneObject>>;
/// In the order of the tiles.
Arrows ShowArrowHints(const SceneObject& arrowPrefab, const Tiles::TileList<Tiles::TileBase>& tiles,
                      const ArrowLook& look = {});

/// The arrow is destroyed once it has shrunk away.
void HideArrowHint(SceneObject& arrow, float delay);
void HideArrowHints(const Arrows& arrows);

/// From now on it moves with this tile.
void UpdateArrowParent(SceneObject& arrow, const Tiles::TileBase& tile);

}
