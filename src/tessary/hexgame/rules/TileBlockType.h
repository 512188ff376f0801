#pragma once

namespace Tessary::HexGame::Tiles {

/// A layer on a tile that takes hits before the tile does.
enum class TileBlockType { Undefined, IceBlock, UnknownBlock };

}
