#pragma once

namespace Tessary::HexGame {

/// What has to be collected to win a level.
enum class RequirementsType { Default, Puzzle, TileSpawner };

}
