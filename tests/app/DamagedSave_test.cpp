#include <gmock/gmock.h>

#include <atomic>
#include <cstdlib>
#include <fstream>
#include <regex>
#include <set>
#include <thread>

#include "engine/files/Files.h"
#include "quillory/base/saved_data/SavedDataFile.h"
#include "Quoted.h"

using Quillory::SavedDataFile;
using Quillory::SavedPairs;

namespace {

/// A child comes back: the title, the house and the next level, up to the first kap.
constexpr const char* ToTheLevel = R"(until PlayButton
wait 0.5
tap PlayButton
until-log "Scene loaded async: Dollhouse"
until PlayButton 20
wait 1
tap PlayButton
)";
constexpr const char* AsAGirl = R"(until-log "Scene loaded async: AvatarSelection"
wait 4.5
tap AvatarGirl
)";
constexpr const char* ToTheKaps = R"(until GoalsPopup 20
wait 1
tap CloseButton
until KapVisuals 20
)";

/// Plays a script in the real game with what lies in the folder. Gives what went wrong, or nothing.
std::string Play(const std::filesystem::path& folder, const std::filesystem::path& script) {
    const std::string log = (folder / "log").native();
    const std::string command = "ASAN_OPTIONS=detect_leaks=0 " + Quoted(GAME) +
                                " --headless --seed 1 --settings " +
                                Quoted(SOURCES "/../tools/publisher/offline.json") + " --data " +
                                Quoted(folder) + " --script " + Quoted(script) + " 2>" + Quoted(log);
    std::string faults = std::system(command.c_str()) == 0 ? "" : "The child could not play. ";
    std::ifstream lines(log);
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with("exception") || line.find(".play:") != line.npos ||
            line.find("runtime error") != line.npos)
            faults += line + '\n';
    return faults;
}

/// The keys of what a child has saved after the first level, one of each family.
std::vector<std::string> Keys(const SavedPairs& saved) {
    const std::regex familyMember("[0-9]+|/.*|TrackedEvent_.*");
    std::set<std::string> families;
    std::vector<std::string> keys;
    for (const auto& [key, value] : saved)
        if (families.insert(std::regex_replace(key, familyMember, "")).second) keys.push_back(key);
    return keys;
}

}

/// `DAMAGES="|;,[1]"` tries others.
TEST(DamagedSave, NeverKeepsAChildFromPlaying) {
    const std::filesystem::path folder = engine::DataFolder::Get() / "damaged";
    std::filesystem::create_directories(folder / "whole");
    ASSERT_EQ(Play(folder / "whole", SOURCES "/../tests/scripts/title-to-level.play"), "");
    SavedPairs saved = SavedDataFile::GetSavedData(folder / "whole/persistent").ToDictionary();
    saved.Set("UnhatchedAnimalList", "");  // an egg would have to hatch first

    const char* others = std::getenv("DAMAGES");
    std::vector<std::pair<std::string, std::string>> cases;
    for (const std::string& key : Keys(saved))
        for (const std::string& damage :
             others ? std::vector<std::string>{others} : std::vector<std::string>{"-q", "2147483647"})
            cases.emplace_back(key, damage);
    ASSERT_GT(cases.size(), 40u);

    std::vector<std::string> faults(cases.size());
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        for (std::size_t i; (i = next++) < cases.size();) {
            const auto& [key, damage] = cases[i];
            SavedPairs damaged;
            for (const auto& [name, value] : saved) damaged.Set(name, name == key ? damage : value);
            const auto place = folder / std::to_string(i);
            SavedDataFile::Write(SavedDataFile::GenerateJSON(damaged), place / "persistent");
            std::ofstream(place / "back.play")
                << ToTheLevel << (key == "AvatarType" ? AsAGirl : "") << ToTheKaps;
            faults[i] = Play(place, place / "back.play");
            std::filesystem::remove_all(place);
        }
    };
    std::vector<std::jthread> players(std::max(std::thread::hardware_concurrency(), 1u));
    for (auto& player : players) player = std::jthread(work);
    players.clear();
    for (std::size_t i = 0; i < cases.size(); ++i)
        EXPECT_EQ(faults[i], "") << cases[i].first << " was \"" << cases[i].second << '"';
}
