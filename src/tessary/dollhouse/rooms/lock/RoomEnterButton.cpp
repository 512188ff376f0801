#include "tessary/dollhouse/rooms/lock/RoomEnterButton.h"

#include "tessary/dollhouse/overlay/HexGamePlayButton.h"

namespace Tessary::Dollhouse {

namespace {
const engine::Registered<RoomEnterButton> registered{"RoomEnterButton"};
}

void RoomEnterButton::OnEnable() {
    ShinyButton::OnEnable();
    Listen(HexGamePlayButton::OnShine, &RoomEnterButton::Shine);
}

}
