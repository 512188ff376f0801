#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Collection {

/// The player's coins.
class CoinsController : public Component {
public:
    /// After animals, rewards and rooms.
    void Initialize() {}
};

}
