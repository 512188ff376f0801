#pragma once

namespace Tessary::HexGame::Tiles {

enum class TileEnemyType { Undefined, BitterApple, AnnoyingAlien };

}
