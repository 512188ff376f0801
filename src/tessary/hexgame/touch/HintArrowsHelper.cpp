#include "tessary/hexgame/touch/HintArrowsHelper.h"

#include "engine/drawing/SortingGroup.h"
#include "engine/objects/routines/Tween.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"

using engine::Ease;
using engine::Tween;
using Tessary::SortingOrderHelper;
using Tessary::TilemapHelper;

namespace Tessary::HexGame::HintArrowsHelper {

namespace {
constexpr float SHOW_TIME = 0.5f;
constexpr float HIDE_TIME = 0.15f;
}

SceneObject& ShowArrowHint(const SceneObject& arrowPrefab, const Tiles::TileBase& tile,
                           const ArrowLook& look) {
    SceneObject& arrow =
        engine::Instantiate(arrowPrefab, tile.Object().Parent(),
                            {.position = TilemapHelper::GetCellWorldPosition(tile.Cell()) + look.offset});
    arrow.SetActive(true);
    auto* group = arrow.Find<engine::SortingGroup>();
    if (!group) group = &arrow.Add<engine::SortingGroup>();
    // Whoever collects may stand before the tile.
    group->order = SortingOrderHelper::GetRequirementsOrder() + 1;

    arrow.SetLocalScale(0);
    Tween::Scale(arrow, vec3(1), SHOW_TIME, {.easing = Ease::OutBack});
    Tween::MoveLocal(arrow, arrow.LocalPosition() + vec3(0, look.moveOffset, 0), look.moveTime,
                     {.easing = Ease::InOutSine, .repeat = engine::Endless, .backAndForth = true});
    return arrow;
}

Arrows ShowArrowHints(const SceneObject& arrowPrefab, const Tiles::TileList<Tiles::TileBase>& tiles,
                      const ArrowLook& look) {
    Arrows arrows;
    for (const auto& tile : tiles) arrows.push_back(ShowArrowHint(arrowPrefab, *tile, look));
    return arrows;
}

void HideArrowHint(SceneObject& arrow, float delay) {
    Tween::CancelAll(arrow);
    Tween::Scale(arrow, vec3(0), HIDE_TIME,
                 {.delay = delay, .easing = Ease::InBack, .onEnd = {&arrow, [&arrow] { arrow.Destroy(); }}});
}

void HideArrowHints(const Arrows& arrows) {
    for (const auto& arrow : arrows)
        if (arrow) HideArrowHint(*arrow, 0);
}

void UpdateArrowParent(SceneObject& arrow, const Tiles::TileBase& tile) {
    arrow.SetParent(&tile.Object());
}

}
