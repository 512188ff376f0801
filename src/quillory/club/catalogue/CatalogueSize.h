#pragma once

namespace Quillory::Subscription {

class GamesTabAssets;

/// Cuts off what no page can hold: thousands of games or letters would stop the game for minutes and take all
/// memory. The log names what was cut.
void CutToSize(GamesTabAssets& catalogue);

}
