#pragma once
#include "tessary/hexgame/board/TileBase.h"

/// Arrows that bob over the tiles which a tutorial speaks of.
namespace Tessary::HexGame::HintArrowsHelper {

constexpr float ARROW_HINT_OFFSET_Y = 0.4f;
constexpr float ARROW_HINT_OFFSET_Z = -0.1f;
constexpr float ARROW_MOVE_OFFSET = 0.2f;
constexpr float ARROW_MOVE_TIME = 1;

/// `offset` counts from the middle of the cell; `moveTime` is that of one way.
SceneObject& ShowArrowHint(const SceneObject& arrowPrefab, const Tiles::TileBase& tile, vec3 offset,
                           float moveOffset, float moveTime);
SceneObject& ShowArrowHint(const SceneObject& arrowPrefab, const Tiles::TileBase& tile,
                           float offsetY = ARROW_HINT_OFFSET_Y, float offsetZ = ARROW_HINT_OFFSET_Z,
                           float moveOffset = ARROW_MOVE_OFFSET, float moveTime = ARROW_MOVE_TIME);

using Arrows = std::vector<Ref<SceneObject>>;
/// In the order of the tiles.
Arrows ShowArrowHints(const SceneObject& arrowPrefab, const Tiles::TileList<Tiles::TileBase>& tiles,
                      vec3 offset, float moveOffset, float moveTime);
Arrows ShowArrowHints(const SceneObject& arrowPrefab, const Tiles::TileList<Tiles::TileBase>& tiles,
                      float offsetY = ARROW_HINT_OFFSET_Y, float offsetZ = ARROW_HINT_OFFSET_Z,
                      float moveOffset = ARROW_MOVE_OFFSET, float moveTime = ARROW_MOVE_TIME);

/// The arrow is destroyed once it has shrunk away.
void HideArrowHint(SceneObject& arrow, float delay);
void HideArrowHints(const Arrows& arrows);

/// From now on it moves with this tile.
void UpdateArrowParent(SceneObject& arrow, const Tiles::TileBase& tile);

}
