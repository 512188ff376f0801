#include "engine/ui/ClippingRect.h"

#include "engine/objects/ClassInfo.h"

namespace engine {

namespace {
const Registered<ClippingRect> registered{"ClippingRect"};
}

}
