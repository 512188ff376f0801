#include "tessary/debugging/HexDebugLevelSkip.h"

#include "engine/input/Keyboard.h"

namespace Tessary::Shared {

namespace {
const engine::Registered<HexDebugLevelSkip> registered{"HexDebugLevelSkip"};
}

void HexDebugLevelSkip::OnUpdate() {
    if (engine::Keyboard::WentDown(engine::Key::X)) gameOverCall(true);
}

}
