#pragma once

/// Without a graphics chip, the driver compiles shaders, moves corners and fills triangles in the game's own
/// time.
namespace DrawCalls {

/// What the main thread has spent on it so far.
double Seconds();

}
