#pragma once
#include "tessary/hexgame/board/tiles/TileBase.h"

namespace Tessary::HexGame::Tiles {

/// A tile that hits destroy.
class OccupiedTileBase : public TileBase {
public:
    /// A hit has taken the last life; the tile is still to be seen.
    Event<OccupiedTileBase*> OnDestroyed;

protected:
    void DamageTile(TileCallback onDamaged, TileCallback onDestroyed) override;

    /// Shows that it was hit, then calls back.
    virtual void OnDamageTile(Action callback) = 0;
    /// Shows its end, then calls back; the object goes with that call.
    virtual void OnDestroyTile(Action callback) = 0;
};

}
