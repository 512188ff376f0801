#include "tessary/dollhouse/rooms/RoomUnlockController.h"

namespace Tessary::Dollhouse::Rooms {

namespace {
const engine::Registered<RoomUnlockController> registered{"RoomUnlockController"};
}

}
