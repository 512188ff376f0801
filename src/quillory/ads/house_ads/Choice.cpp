#include "quillory/ads/house_ads/Choice.h"

#include <algorithm>

namespace HouseAds {

namespace {

using NameOf = const std::string& (*)(const Ad&);

const std::string& CampaignOf(const Ad& ad) {
    return ad.campaign;
}
const std::string& CreativeOf(const Ad& ad) {
    return ad.creative.id;
}
const std::string& GameOf(const Ad& ad) {
    return ad.game;
}

bool Allows(const Cap& cap, NameOf name, const Ad& ad, std::span<const Ad> soFar) {
    if (!cap.isOn) return true;
    int loads = 0;
    int inRow = 0;
    for (const Ad& earlier : soFar) {
        if (cap.isByFormat && earlier.creative.format != ad.creative.format) continue;
        const bool isSame = name(earlier) == name(ad);
        loads += isSame;
        inRow = isSame ? inRow + 1 : 0;
    }
    return !(cap.limitsLoads && cap.loads > 0 && loads >= cap.loads) &&
           !(cap.limitsRow && cap.inRow > 0 && inRow >= cap.inRow);
}

bool IsAllowed(const Ad& ad, const ChoiceRules& rules, std::span<const Ad> soFar) {
    const auto isFiltered = [&](const std::string& filter) {
        return filter == ad.campaign || filter == ad.creative.id || filter == ad.game;
    };
    return (rules.target.empty() || rules.target == ad.campaign) &&
           std::ranges::none_of(rules.filters, isFiltered) &&
           Allows(rules.campaign, &CampaignOf, ad, soFar) && Allows(rules.creative, &CreativeOf, ad, soFar) &&
           Allows(rules.game, &GameOf, ad, soFar);
}

}

std::optional<Ad> ChooseAd(const Catalogue& catalogue, Format format, const ChoiceRules& rules,
                           std::span<const Ad> soFar) {
    std::optional<Ad> chosen;
    std::ptrdiff_t fewest = 0;
    for (const Campaign& campaign : catalogue.campaigns) {
        for (const Creative& creative : campaign.creatives) {
            const Ad ad{campaign.id, campaign.game, creative};
            if (creative.format != format || !IsAllowed(ad, rules, soFar)) continue;
            const auto times = std::ranges::count(soFar, creative.id, &CreativeOf);
            if (chosen && times >= fewest) continue;
            chosen = ad;
            fewest = times;
        }
    }
    return chosen;
}

}
