#pragma once
#include "engine/objects/Component.h"

namespace engine {

/// Shows what lies below its object only inside its rectangle; touches outside of it go through. Inside
/// another one only the common part counts. A canvas below with an order of its own is not clipped.
class ClippingRect : public Component {};

}
