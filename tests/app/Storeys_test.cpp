#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

namespace fs = std::filesystem;

/// From the ground up. Whoever is not named stands on the floor of the folder around it.
const std::map<std::string, int> floors{
    {"engine", 0},        {"quillory/base", 1}, {"quillory/ads", 2}, {"quillory/analytics", 2},
    {"quillory/club", 2}, {"quillory", 1},      {"tessary", 3},      {"app", 4},
};

int FloorOf(fs::path path) {
    for (; !path.empty(); path = path.parent_path())
        if (const auto found = floors.find(path.generic_string()); found != floors.end())
            return found->second;
    return -1;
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
            EXPECT_LE(FloorOf(match[1].str()), FloorOf(file))
                << file.native() << ":" << number << " includes " << match[1];
        }
    }
    EXPECT_GT(seen, 0);
}
