#pragma once
#include "quillory/base/ads/AdServices.h"

namespace Quillory {

/// What only the ad services change, for tests that begin in the middle of a run.
struct AdHand : AdServices {
    using AdServices::own;
};

}
