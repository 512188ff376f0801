#pragma once
#include <vector>

namespace Tessary {

/// The colours of tiles, and of the animals that hit them.
enum class TileColorType { Blue, Green, Orange, Pink, Purple, Red, Yellow };
using TileColors = std::vector<TileColorType>;

}
