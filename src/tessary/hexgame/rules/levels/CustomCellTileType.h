#pragma once

namespace Tessary::HexGame::Tiles {

enum class CustomCellTileType { DoubleDestroyTile, SpawnerTile };

}
