#include "tessary/hexgame/ui/PauseButton.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<PauseButton> registered{"PauseButton"};
}

}
