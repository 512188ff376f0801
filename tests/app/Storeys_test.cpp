#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <regex>

namespace {

namespace fs = std::filesystem;

/// The rooms of a folder, floor by floor from the ground up. Those of one floor never include each other.
using Floors = std::vector<std::vector<std::string>>;
const std::map<std::string, Floors> house{
    {"", {{"engine"}, {"quillory"}, {"tessary"}, {"app"}}},
    {"engine",
     {{"events", "maths", "text"},
      {"log"},
      {"time"},
      {"files"},
      {"authored", "settings"},
      {"navigation", "objects"},
      {"drawing", "net", "sound"},
      {"input", "physics", "video"},
      {"ui"},
      {"animation", "native"},
      {"Precompiled"}}},
    {"quillory", {{"Quillory"}, {"base"}, {"ads", "analytics"}, {"club"}}},
    {"quillory/base",
     {{"analytics", "cipher", "club", "gui", "logging", "main_thread", "versions"},
      {"device", "files", "touch"},
      {"saved_data"},
      {"config", "developers", "indicators", "snapshots"},
      {"ad_quality", "ads", "browser", "frame_rate", "native_tools"},
      {"links", "root"},
      {"devtools", "privacy"}}},
    {"quillory/base/devtools",
     {{"logs", "performance"},
      {"console"},
      {"integration_tests", "tabs"},
      {"DebugConsole"},
      {"AssetValidationPackage", "BasePackageVersions"}}},
    {"quillory/ads",
     {{"AdNetworkTests", "AdNetworkVersions", "OnMainThread", "house_ads"},
      {"ironsource", "kidoz", "quil_ads", "super_awesome"}}},
    {"quillory/analytics",
     {{"AdMilestones", "versions"}, {"attribution", "mobile", "service"}, {"developers", "events"}}},
    {"quillory/club",
     {{"layout", "links", "sounds", "texts"},
      {"config"},
      {"analytics", "catalogue", "controls"},
      {"accounts", "content", "popups"},
      {"films", "gate"},
      {"panel"},
      {"games", "home", "screens", "web"},
      {"start"}}},
    {"quillory/club/accounts",
     {{"AuthenticationDataValue", "Credentials", "UserData"},
      {"AuthenticationData"},
      {"server"},
      {"CognitoResponses", "EmailConsents", "phone"},
      {"Authentication", "CognitoManager"},
      {"SignInForm"},
      {"AWSCognitoWrapper", "amazon", "apple", "google"}}},
    {"quillory/club/panel",
     {{"NotchReactions", "PanelState", "menu"},
      {"SubscriptionView", "bar"},
      {"SubscriptionRoot"},
      {"NavigationBarCloseButton", "SubscriptionMenuButton", "ToastSystem"}}},
    {"quillory/club/games", {{"GamesTabPage", "carousel", "groups"}, {"details", "search"}, {"pages"}}},
    {"tessary",
     {{"Tessary"},
      {"shared"},
      {"analytics"},
      {"avatar", "collection", "debugging"},
      {"effects", "rooms"},
      {"dollhouse", "hexgame", "start"}}},
    {"tessary/shared",
     {{"club", "maths", "objects", "progress", "touch"},
      {"audio", "world"},
      {"animation", "scenery"},
      {"ui"},
      {"coins", "transitions"},
      {"popups"}}},
    {"tessary/collection",
     {{"AnimalData", "AnimalEatingSkinData", "AnimalSkeletonData", "SavedKeys"},
      {"AnimalDataManager", "AnimalRuntimeData", "UnhatchedAnimalsData", "UsedKapsData"},
      {"AnimalManager"},
      {"animals", "kaps", "rewards"},
      {"view"},
      {"popups"}}},
    {"tessary/collection/view",
     {{"CollectionViewPanel", "CollectionViewScrollViewBase", "kaps"},
      {"chest", "collage", "sets"},
      {"grid"},
      {"CollectionViewController"}}},
    {"tessary/hexgame",
     {{"camera", "combo", "effects", "light", "rules"},
      {"puzzle"},
      {"board"},
      {"goals", "popups", "touch"},
      {"animals", "boosters"},
      {"kaps"},
      {"ui"},
      {"tutorial"},
      {"level"}}},
    {"tessary/hexgame/board",
     {{"TileLayersSorting"},
      {"blobs"},
      {"tiles"},
      {"TileSelector", "TilesTargetingVfxController", "special"},
      {"TileData"},
      {"TilemapLoader"},
      {"TilesController"}}},
    {"tessary/hexgame/animals", {{"RestingPlace"}, {"Animal"}, {"HexGameAnimalController", "rooms"}}},
    {"tessary/dollhouse",
     {{"camera", "overlay", "rules"},
      {"House", "kaps", "tutorial"},
      {"animals", "chest", "eggs"},
      {"items", "stars"},
      {"rooms"},
      {"DollhouseController", "touch"},
      {"DollhouseManager"}}},
    {"tessary/dollhouse/animals",
     {{"BodySwing", "OtherAnimals", "TemporaryAnimalEffect", "VisitedItem", "Water"},
      {"DollhouseAnimal"},
      {"AnimalDrag", "AnimalSkins", "states"},
      {"DollhouseAnimalController"}}},
    {"tessary/dollhouse/items",
     {{"DollhouseIdleItemBase", "animation"},
      {"props"},
      {"DollhouseItemBase"},
      {"DollhouseDoor", "DollhouseItems", "DollhouseTappableItemBase", "crystal_ball", "easel", "hints",
       "kitchen", "laser_cannon", "paint_cannon", "room_pets", "seats", "slide", "vegetables_room",
       "watering_robot"},
      {"bathroom", "beach", "gothic_room", "pool", "shower", "space_room"}}},
};

/// On which floor of its folder a file or folder stands; nothing where nobody has set floors.
std::optional<std::size_t> FloorOf(const fs::path& folder, const fs::path& room) {
    const auto found = house.find(folder.generic_string());
    if (found == house.end()) return {};
    for (std::size_t floor = 0; floor < found->second.size(); ++floor)
        if (std::ranges::count(found->second[floor], room.stem().native())) return floor;
    ADD_FAILURE() << (folder / room).native() << " stands on no floor";
    return {};
}

/// Where the ways to a file and to what it includes part.
struct Parting {
    fs::path folder;
    fs::path from;
    fs::path to;
};
/// Nothing when one lies on the way to the other.
std::optional<Parting> FindParting(const fs::path& file, const fs::path& included) {
    Parting parting;
    auto from = file.begin();
    auto to = included.begin();
    for (; from != file.end() && to != included.end() && *from == *to; ++from, ++to) parting.folder /= *from;
    if (from == file.end() || to == included.end()) return {};
    parting.from = *from;
    parting.to = *to;
    return parting;
}

bool MayInclude(const fs::path& file, const fs::path& included) {
    const auto parting = FindParting(file, included);
    if (!parting || parting->from.stem() == parting->to.stem()) return true;
    const auto upper = FloorOf(parting->folder, parting->from);
    return !upper || FloorOf(parting->folder, parting->to) < upper;
}

/// Calls with the file, the line's number and what it includes.
void ForEachInclude(const std::function<void(const fs::path&, int, const std::string&)>& see) {
    const std::regex include("^\\s*#\\s*include\\s*\"([^\"]+)\"");
    for (const auto& entry : fs::recursive_directory_iterator(SOURCES)) {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
        std::ifstream lines(entry.path());
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            std::smatch match;
            if (line.find("#") != line.npos && std::regex_search(line, match, include))
                see(fs::relative(entry.path(), SOURCES), number, match[1].str());
        }
    }
}

}

TEST(Storeys, NobodyIncludesWhatStandsAbove) {
    int seen = 0;
    ForEachInclude([&](const fs::path& file, int number, const std::string& included) {
        ++seen;
        EXPECT_TRUE(MayInclude(file, included)) << file.native() << ":" << number << " includes " << included;
    });
    EXPECT_GT(seen, 0);
}

TEST(Storeys, NoFolderIsInACircleWithAnother) {
    std::map<fs::path, std::map<fs::path, std::set<fs::path>>> used;
    ForEachInclude([&](const fs::path& file, int, const std::string& included) {
        const auto parting = FindParting(file, included);
        if (parting && !parting->from.has_extension() && !parting->to.has_extension())
            used[parting->folder][parting->from].insert(parting->to);
    });
    for (auto& [folder, rooms] : used) {
        // Whoever uses none of those that are left stands on the ground, and goes.
        const auto isOnTheGround = [&rooms = rooms](const auto& room) {
            return std::ranges::none_of(room.second,
                                        [&](const auto& other) { return rooms.contains(other); });
        };
        while (std::erase_if(rooms, isOnTheGround) > 0) {
        }
        for (const auto& [room, others] : rooms)
            ADD_FAILURE() << (folder / room).native() << " is in a circle, or uses one";
    }
}
