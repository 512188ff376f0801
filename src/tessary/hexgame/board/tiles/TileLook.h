#pragma once
#include "tessary/Tessary.h"

namespace Tessary::HexGame {
class HitParticle;
}

namespace Tessary::HexGame::Tiles {

class TileBase;

/// Makes a particle look like the tile that was hit, and tells where that look is.
vec3 Dress(HitParticle& particle, const TileBase& tile);

}
