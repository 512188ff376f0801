#include <gmock/gmock.h>

#include "engine/files/Content.h"
#include "engine/objects/Scenes.h"
#include "quillory/ads/house_ads/Choice.h"

using namespace HouseAds;

namespace {

const Catalogue catalogue{{
    {"spring", "garden", {{"bees", Format::Film}, {"tulip", Format::Picture}, {"buds", Format::Film}}},
    {"summer", "garden", {{"sea", Format::Film}}},
    {"snow", "mountain", {{"sledge", Format::Film}}},
}};

/// Takes so many films in a row and tells which.
std::string Films(const ChoiceRules& rules, int count) {
    std::vector<Ad> soFar;
    std::string names;
    for (int i = 0; i < count; ++i) {
        const auto ad = ChooseAd(catalogue, Format::Film, rules, soFar);
        names += (i > 0 ? " " : "") + (ad ? ad->creative.id : "-");
        if (ad) soFar.push_back(*ad);
    }
    return names;
}

constexpr Cap OneInRow{.isOn = true, .limitsRow = true, .inRow = 1};
constexpr Cap TwoLoads{.isOn = true, .limitsLoads = true, .loads = 2};

}

TEST(HouseAdChoice, FollowsItsRules) {
    const struct {
        const char* what;
        ChoiceRules rules;
        const char* films;
    } cases[] = {
        {"everyone has a turn", {}, "bees buds sea sledge bees"},
        {"filters name creatives, campaigns and games", {.filters = {"bees", "summer"}}, "buds sledge buds"},
        {"a whole game is filtered", {.filters = {"garden"}}, "sledge sledge"},
        {"one campaign is the target", {.target = "summer"}, "sea sea"},
        {"a target that is filtered leaves nothing", {.filters = {"summer"}, .target = "summer"}, "-"},
        {"no campaign twice in a row", {.campaign = OneInRow}, "bees sea buds sledge"},
        {"no game twice in a row", {.game = OneInRow}, "bees sledge buds sledge"},
        {"a creative twice in a session", {.creative = TwoLoads, .target = "summer"}, "sea sea -"},
        {"a game twice in a session", {.game = TwoLoads}, "bees buds sledge sledge -"},
        {"a limit of 0 is none",
         {.creative = {.isOn = true, .limitsLoads = true}, .target = "snow"},
         "sledge sledge"},
        {"a cap that is off",
         {.creative = {.limitsLoads = true, .loads = 1}, .target = "snow"},
         "sledge sledge"},
    };
    for (const auto& [what, rules, films] : cases) {
        const auto count = std::ranges::count(std::string_view(films), ' ') + 1;
        EXPECT_EQ(Films(rules, static_cast<int>(count)), films) << what;
    }
}

TEST(HouseAdChoice, CountsFormatsApartIfAsked) {
    const Ad film{"spring", "garden", catalogue.campaigns[0].creatives[0]};
    ChoiceRules rules{.campaign = {.isOn = true, .limitsLoads = true, .loads = 1}, .target = "spring"};
    EXPECT_FALSE(ChooseAd(catalogue, Format::Picture, rules, std::array{film}));
    rules.campaign.isByFormat = true;
    EXPECT_TRUE(ChooseAd(catalogue, Format::Picture, rules, std::array{film}));
}

TEST(HouseAdChoice, EverythingInTheCatalogueIsThere) {
    EXPECT_FALSE(Catalogue::Packaged().campaigns.empty());
    for (const Campaign& campaign : Catalogue::Packaged().campaigns) {
        for (const Creative& creative : campaign.creatives) {
            std::vector<std::string> errors;
            const bool isThere =
                creative.format == Format::Film
                    ? std::filesystem::exists(engine::ContentFolder() / "films" / creative.shows)
                    : engine::Templates::TryLoad(creative.shows, errors) != nullptr;
            EXPECT_TRUE(isThere) << creative.shows;
        }
    }
}
