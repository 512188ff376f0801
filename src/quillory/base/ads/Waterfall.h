#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "quillory/base/ads/AdLocation.h"

namespace Quillory {

struct AppConfigAdPriorities;

using AdLocationList = std::vector<std::shared_ptr<AdLocation>>;

/// The draw of a waterfall, from 0 to below this.
constexpr int WaterfallDraws = 65535;

/// Brings the ads that could serve a place into the order in which they are tried: by priority, then one
/// drawn by its fill rate comes first, unless it is another network's turn; who only says that there is no ad
/// comes last.
///
/// The network whose turn it was leaves `turns`. For a single candidate nothing is drawn and nobody's turn
/// passes.
AdLocationList OrderWaterfall(AdLocationList candidates, std::vector<AppConfigAdPriorities>& turns,
                              const std::function<int()>& draw);

}
