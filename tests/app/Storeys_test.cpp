#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

namespace fs = std::filesystem;

/// From the ground up. Whoever is not named stands on the floor of the folder around it. Those of one floor
/// are neighbours, who never include each other.
const std::map<std::string, int> floors{
    {"engine", 0},
    {"quillory", 1},
    {"quillory/base", 2},
    {"quillory/ads", 3},
    {"quillory/analytics", 3},
    {"quillory/club", 4},
    {"tessary", 5},
    {"tessary/shared", 6},
    {"tessary/debugging", 8},
    {"tessary/analytics", 7},
    {"tessary/avatar", 8},
    {"tessary/collection", 8},
    {"tessary/effects", 9},
    {"tessary/rooms", 9},
    {"tessary/hexgame", 10},
    {"tessary/dollhouse", 10},
    {"tessary/start", 11},
    {"app", 12},
};

using Place = std::map<std::string, int>::const_iterator;

Place PlaceOf(fs::path path) {
    for (; !path.empty(); path = path.parent_path())
        if (const auto found = floors.find(path.generic_string()); found != floors.end()) return found;
    return floors.end();
}

}

TEST(Storeys, NobodyIncludesWhatStandsAbove) {
    const std::regex include("^\\s*#\\s*include\\s*\"([^\"]+)\"");
    int seen = 0;
    for (const auto& entry : fs::recursive_directory_iterator(SOURCES)) {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
        const fs::path file = fs::relative(entry.path(), SOURCES);
        std::ifstream lines(entry.path());
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            std::smatch match;
            if (!std::regex_search(line, match, include)) continue;
            ++seen;
            const Place from = PlaceOf(file);
            const Place to = PlaceOf(match[1].str());
            EXPECT_TRUE(to != floors.end() && (to == from || to->second < from->second))
                << file.native() << ":" << number << " includes " << match[1];
        }
    }
    EXPECT_GT(seen, 0);
}
