/*
 * Parses the JSON text of an authored ground and checks it while copying it into a `Ground`. Keys
 * are compared with the known ones before values are taken, settings that are left out keep the
 * struct's defaults, and complaints leave as exceptions, so a caller never gets a half-read
 * ground.
 */
#include "Ground.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace navigation {

using nlohmann::json;

namespace {

// Without this a misspelt key would go unnoticed and the default would be used in its place.
void RefuseOtherKeys(const json& object, std::initializer_list<std::string_view> known) {
    for (const auto& [key, value] : object.items())
        if (std::find(known.begin(), known.end(), key) == known.end())
            throw std::runtime_error("there is no key \"" + key + "\"");
}

template <class Corner>
std::vector<std::vector<Corner>> ReadOutlines(const json& source, const char* key) {
    // A missing list counts as empty: `holes` may be left out, while `areas` then fails the last
    // check in `ReadGround`.
    if (!source.contains(key)) return {};
    auto outlines = source.at(key).get<std::vector<std::vector<Corner>>>();
    for (const auto& outline : outlines)
        if (outline.size() < 3)
            throw std::runtime_error(std::string("an outline in \"") + key +
                                     "\" has less than three corners");
    return outlines;
}

}

Ground ReadGround(const std::string& text) {
    // The two flags make malformed text throw and let the text contain comments.
    const json source = json::parse(text, nullptr, true, true);
    RefuseOtherKeys(source, {"walker", "detail", "areas", "holes"});
    Ground ground;
    if (source.contains("walker")) {
        const json& walker = source.at("walker");
        RefuseOtherKeys(walker, {"radius", "height", "step", "slope"});
        ground.walker.radius = walker.value("radius", ground.walker.radius);
        ground.walker.height = walker.value("height", ground.walker.height);
        ground.walker.step = walker.value("step", ground.walker.step);
        ground.walker.slope = walker.value("slope", ground.walker.slope);
    }
    ground.detail = source.value("detail", ground.detail);
    ground.areas = ReadOutlines<Point>(source, "areas");
    ground.holes = ReadOutlines<std::array<float, 2>>(source, "holes");
    if (ground.detail <= 0 || ground.areas.empty())
        throw std::runtime_error("a ground needs \"areas\" and a \"detail\" above 0");
    return ground;
}

}
