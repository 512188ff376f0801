#pragma once

namespace Tessary::Shared {

/// Where a character faces.
enum class Direction { Neutral, Left, Right };

}
