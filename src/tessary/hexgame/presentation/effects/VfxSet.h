#pragma once
#include "engine/maths/Maths.h"
#include "tessary/hexgame/board/rules/TileColorLogic.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame {

class VfxBase;

using CellCallback = engine::Callback<engine::ivec3>;

/// An effect that reaches cells, and what then plays on each of them.
class VfxSet : public Component {
public:
    /// `onCellTargeted` comes when a cell is hit.
    void PlayTargetingVfx(const Tiles::TileColors& colorTypes, std::vector<engine::ivec3> targetCells,
                          CellCallback onCellTargeted, Action onAllCellsTargeted, float vfxDuration);
    void PlayTargetingVfx(engine::ivec3 targetCell, CellCallback onCellTargeted, Action onAllCellsTargeted,
                          float vfxDuration) {
        PlayTargetingVfx({}, {targetCell}, std::move(onCellTargeted), std::move(onAllCellsTargeted), vfxDuration);
    }
    void PlayDestroyVfx(const Tiles::TileColors& colorTypes, engine::ivec3 targetCell, Action onDestroy,
                        Action onDestroyVfxEnded);
    bool IsVfxPlaying() const { return isVfxPlaying; }

    void Fields(engine::FieldVisitor& field) override;

private:
    void Release();

    Ref<VfxBase> destroyVfx;
    std::vector<Ref<VfxBase>> destroyVfxList;
    std::size_t endedVfxCount = 0;
    bool isVfxPlaying = false;
};

}
