#include "quillory/base/ads/Waterfall.h"

#include <gmock/gmock.h>

#include "quillory/base/ads/AdData.h"
#include "quillory/base/config/AppConfigSettings.h"

using namespace Quillory;

namespace {

struct Candidate {
    int network;
    int priority;
    double fillRate;
};

AdLocationList Candidates(const std::vector<Candidate>& wanted) {
    AdLocationList locations;
    for (const Candidate& candidate : wanted) {
        const auto location = std::make_shared<AdLocation>();
        location->priority = candidate.priority;
        location->fill_rate = candidate.fillRate;
        location->ad = std::make_shared<AdData>(candidate.network, "", "", "video", location.get());
        locations.push_back(location);
    }
    return locations;
}

std::vector<int> Networks(const AdLocationList& locations) {
    std::vector<int> networks;
    for (const auto& location : locations) networks.push_back(location->ad->ad_network_id);
    return networks;
}

}

TEST(Waterfall, TriesTheNetworksInOrder) {
    constexpr int NoFill = 28;
    constexpr int Last = WaterfallDraws - 1;
    struct Case {
        const char* rule;
        std::vector<Candidate> candidates;
        int draw;
        std::vector<int> turns;
        std::vector<int> order;
        std::vector<int> turnsLeft;
    };
    const Case cases[] = {
        {"the lowest priority first, equal ones as configured",
         {{1, 5, 0}, {2, 3, 0}, {3, 5, 0}, {4, 3, 0}},
         0,
         {},
         {2, 4, 1, 3},
         {}},
        {"the lowest draw keeps the first", {{1, 1, 0}, {2, 1, 100}}, 0, {}, {1, 2}, {}},
        {"any other takes one with a fill rate", {{1, 1, 0}, {2, 1, 100}}, 1, {}, {2, 1}, {}},
        {"the drawn one changes places with the first",
         {{1, 1, 10}, {2, 1, 10}, {3, 2, 80}},
         Last,
         {},
         {3, 2, 1},
         {}},
        {"fill rates are shares", {{1, 1, 50}, {2, 1, 50}}, 32768, {}, {1, 2}, {}},
        {"and end where the next begins", {{1, 1, 50}, {2, 1, 50}}, 32769, {}, {2, 1}, {}},
        {"a network's turn beats the draw and passes", {{1, 1, 100}, {2, 1, 0}}, 0, {2, 1}, {2, 1}, {1}},
        {"who has no ad keeps its turn", {{1, 1, 0}, {2, 1, 0}}, 0, {9, 2, 1}, {2, 1}, {9, 1}},
        {"a single one is nobody's turn", {{1, 1, 100}}, -1, {1}, {1}, {1}},
        {"no fill comes last, however it was drawn",
         {{NoFill, 1, 100}, {NoFill, 1, 0}, {3, 9, 0}, {4, 9, 0}},
         Last,
         {},
         {3, 4, NoFill, NoFill},
         {}},
    };
    for (const Case& at : cases) {
        SCOPED_TRACE(at.rule);
        std::vector<AppConfigAdPriorities> turns(2);
        turns[0] = {.type = "video", .ad_networks = {7}};
        turns[1] = {.type = "video", .ad_networks = at.turns};
        const auto draw = [&] {
            EXPECT_GE(at.draw, 0) << "nothing is drawn for one";
            return at.draw;
        };
        EXPECT_EQ(Networks(OrderWaterfall(Candidates(at.candidates), turns, draw)), at.order);
        EXPECT_EQ(turns[1].ad_networks, at.turnsLeft);
    }
}
