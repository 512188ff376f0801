#pragma once
#include <string>
#include <vector>

#include "Drawing.h"

namespace pictures {

/// Where a sprite lies: a texture and its upper left corner there.
struct Spot {
    int texture = 0, x = 0, y = 0;
};

struct Packed {
    std::vector<Pixels> textures;
    /// One for each sprite, in the order given.
    std::vector<Spot> spots;
};

/// Lays sprites out on as few and as small textures as possible, large sets apart from all others. Each
/// sprite is surrounded by copies of its edge, so that smooth drawing takes no colour from its neighbours.
Packed Pack(const std::vector<Sprite>& sprites);

}
