#include "tessary/hexgame/board/tiles/OccupiedTileBase.h"

namespace Tessary::HexGame::Tiles {

void OccupiedTileBase::DamageTile(TileCallback onDamaged, TileCallback onDestroyed) {
    switch (HitTile()) {
        case Hit::Nothing:
            break;
        case Hit::Damaged:
            OnDamageTile({this, [this, onDamaged] {
                              EndReaction();
                              onDamaged(this);
                              TryDeselectTile(false);
                          }});
            break;
        case Hit::Destroyed:
            TryDeselectTile(true);
            OnDestroyed(this);
            OnDestroyTile({this, [this, onDestroyed] {
                               EndReaction();
                               onDestroyed(this);
                               Object().Destroy();
                           }});
            break;
    }
}

}
