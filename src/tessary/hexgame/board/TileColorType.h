#pragma once

namespace Tessary::HexGame::Tiles {

/// The colours of tiles, and of the animals that hit them.
enum class TileColorType { Blue, Green, Orange, Pink, Purple, Red, Yellow };

}
