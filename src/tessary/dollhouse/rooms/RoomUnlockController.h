#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse::Rooms {

/// Which rooms the player's animals have opened.
class RoomUnlockController : public Component {
public:
    /// After animals and rewards.
    void Initialize() {}
};

}
