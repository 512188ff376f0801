/*
 * Orders the ads for one place in steps, each of which can overrule the one before. After the sort
 * by priority, a weighted draw and then the network turns each swap one candidate to the front,
 * and the displaced one takes its old position: A B C becomes C B A when C is drawn.
 */
#include "quillory/base/ads/Waterfall.h"

#include <algorithm>

#include "quillory/base/ads/AdData.h"
#include "quillory/base/ads/AdNetworkIds.h"
#include "quillory/base/config/AppConfigSettings.h"

namespace Quillory {

namespace {

/// 0 for the first, which also stays when no candidate has a fill rate.
std::ptrdiff_t DrawByFillRate(const AdLocationList& candidates, int drawn) {
    double sum = 0;
    for (const auto& candidate : candidates) sum += candidate->fill_rate;
    // With fill rates 30 and 70 and a draw of 32768, the threshold is 100 * 32768 / 65536 = 50.
    // The running total is 30, then 100, so the second candidate wins.
    const double threshold = sum * drawn / (WaterfallDraws + 1);

    double total = 0;
    const auto found = std::ranges::find_if(candidates, [&](const auto& candidate) {
        total += candidate->fill_rate;
        return threshold <= total;
    });
    return found == candidates.end() ? 0 : found - candidates.begin();
}

/// The last list of a type is the one that counts.
std::vector<int>* TurnsOf(std::vector<AppConfigAdPriorities>& turns, const std::string& type) {
    const auto found =
        std::find_if(turns.rbegin(), turns.rend(), [&](const auto& entry) { return entry.type == type; });
    return found == turns.rend() ? nullptr : &found->ad_networks;
}

void TakeTurn(AdLocationList& candidates, std::vector<int>& networks) {
    for (auto network = networks.begin(); network != networks.end(); ++network) {
        const auto next = std::ranges::find_if(
            candidates, [&](const auto& candidate) { return candidate->ad->ad_network_id == *network; });
        if (next == candidates.end()) continue;
        // Networks without a candidate keep their turn: from {7, 3, 7} with candidates of 3 and 5,
        // the 3 goes and {7, 7} remains. Erasing invalidates `network`, so the loop must end here.
        networks.erase(network);
        std::swap(candidates.front(), *next);
        return;
    }
}

}

AdLocationList OrderWaterfall(AdLocationList candidates, std::vector<AppConfigAdPriorities>& turns,
                              const std::function<int()>& draw) {
    if (candidates.size() < 2) return candidates;

    std::ranges::stable_sort(candidates, {}, &AdLocation::priority);
    std::swap(candidates.front(), candidates[DrawByFillRate(candidates, draw())]);
    if (auto* networks = TurnsOf(turns, candidates.front()->ad->type)) TakeTurn(candidates, *networks);
    // A no-fill candidate has a fill rate too and may have been drawn to the front.
    std::ranges::stable_partition(candidates, [](const auto& candidate) {
        return candidate->ad->ad_network_id != AdNetworkIds::SERVICE_NO_FILL;
    });
    return candidates;
}

}
