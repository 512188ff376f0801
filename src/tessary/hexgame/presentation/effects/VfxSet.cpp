#include "tessary/hexgame/presentation/effects/VfxSet.h"

#include <algorithm>

#include "engine/time/Tween.h"
#include "tessary/hexgame/board/grid/SortingOrderHelper.h"
#include "tessary/hexgame/board/grid/TilemapHelper.h"
#include "tessary/hexgame/presentation/effects/VfxBase.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<VfxSet> registered{"VfxSet"};
}

void VfxSet::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("destroyVfx", destroyVfx);
}

void VfxSet::PlayTargetingVfx(const Tiles::TileColors& colorTypes, std::vector<engine::ivec3> targetCells,
                              CellCallback onCellTargeted, Action onAllCellsTargeted, float vfxDuration) {
    isVfxPlaying = true;
    Object().SetActive(true);
    endedVfxCount = 0;
    const auto hit = [this, colorTypes, targetCells, onCellTargeted, onAllCellsTargeted] {
        for (const engine::ivec3 cell : targetCells)
            PlayDestroyVfx(colorTypes, cell, {this, [onCellTargeted, cell] { onCellTargeted(cell); }},
                           {this, [this, count = targetCells.size()] {
                                if (++endedVfxCount == count) Release();
                            }});
        onAllCellsTargeted();
        if (targetCells.empty()) Release();
    };
    if (vfxDuration > 0) {
        engine::After(this, vfxDuration, hit);
    } else {
        hit();
    }
}

void VfxSet::PlayDestroyVfx(const Tiles::TileColors& colorTypes, engine::ivec3 targetCell, Action onDestroy,
                            Action onDestroyVfxEnded) {
    if (!destroyVfx) {
        onDestroy();
        onDestroyVfxEnded();
        return;
    }
    const vec3 place = Tiles::TilemapHelper::GetCellWorldPosition(targetCell);
    const auto free = std::ranges::find_if(destroyVfxList, [](const auto& vfx) { return !vfx->IsPlaying(); });
    if (free == destroyVfxList.end()) {
        destroyVfxList.push_back(engine::Instantiate(*destroyVfx, &Object(), {.position = place}));
    }
    VfxBase& vfx = free == destroyVfxList.end() ? *destroyVfxList.back() : **free;
    vfx.Object().SetPosition(place);
    vfx.SetSortingOrder(
        Tiles::SortingOrderHelper::GetOrder(targetCell.y - 1, Tiles::CellSortingOrderType::Tile));
    vfx.PlayVfx(colorTypes, std::move(onDestroyVfxEnded), std::move(onDestroy));
}

void VfxSet::Release() {
    isVfxPlaying = false;
    Object().SetActive(false);
}

}
