#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Dollhouse {

/// Something in a room that animals never use. It rests while the room is locked.
class DollhouseIdleItemBase : public Component {
public:
    /// By its room, whenever the lock changes.
    virtual void Init(bool isLocked) = 0;
};

}
