#pragma once
#include <optional>
#include <span>

#include "quillory/ads/house_ads/Catalogue.h"

namespace HouseAds {

/// A creative, and whose it is.
struct Ad {
    std::string campaign;
    std::string game;
    Creative creative;
};

/// How often the same campaign, creative or game may come in one session.
struct Cap {
    bool isOn = false;
    bool limitsRow = false;
    bool limitsLoads = false;
    /// Each format is counted by itself.
    bool isByFormat = false;
    // 0 sets no limit.
    int inRow = 0;
    int loads = 0;
};

struct ChoiceRules {
    Cap campaign;
    Cap creative;
    Cap game;
    /// Campaigns, creatives and games that are never shown.
    std::vector<std::string> filters;
    /// The only campaign that is shown, unless this is empty.
    std::string target;
};

/// Picks what came least often so far, and among equals the first. Nothing when the rules leave no ad.
std::optional<Ad> ChooseAd(const Catalogue& catalogue, Format format, const ChoiceRules& rules,
                           std::span<const Ad> soFar);

}
