#pragma once
#include <string_view>

#include "tessary/Tessary.h"

namespace Tessary::Analytics {

/// The game's way to advertisements.
class AdServicesWrapper {
public:
    /// False when none can be shown; the completion is not called then.
    static bool PlayAdInterstitial(const Action& onAdFinished, std::string_view action, std::string_view label) {
        return false;
    }
};

}
