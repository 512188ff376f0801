#pragma once
#include <vector>

#include "tessary/hexgame/play/boosters/BoosterType.h"
#include "tessary/Tessary.h"

namespace Tessary::HexGame::Tiles {
class TileBase;
}

namespace Tessary::HexGame {

/// Which tiles a booster hits from the one it is dropped on.
class IBoosterRule {
public:
    virtual ~IBoosterRule() = default;
    /// Whether it can be dropped there; it prepares itself for that tile.
    virtual bool TrySelectTile(Tiles::TileBase& tile) = 0;
    virtual std::vector<Ref<Tiles::TileBase>> GetTargetTiles(Tiles::TileBase& selectedTile) = 0;
};

/// A booster's button, as far as a suggested drop needs it.
class IBoosterButton {
public:
    virtual ~IBoosterButton() = default;
    virtual HexGame::BoosterType BoosterType() const = 0;
    virtual vec3 Position() const = 0;
    virtual IBoosterRule& Booster() const = 0;
};

}
