#pragma once
#include "Instruments.h"

namespace sounds {

// Instruments that sound as long as their note. They fade out under whatever follows, so a loop that is one
// long note has no seam.

/// Many small drops, and the spray around them.
Samples Water(const Note&, const Part&, Random&);

/// A hum that purrs.
Samples Motor(const Note&, const Part&, Random&);

/// A wet finger on the rim of a glass.
Samples Glass(const Note&, const Part&, Random&);

}
