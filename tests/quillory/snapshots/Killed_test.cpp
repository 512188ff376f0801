#include <gmock/gmock.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <random>
#include <set>
#include <thread>

#include "engine/files/Files.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/snapshots/GameSnapshotController.h"

// A game is killed again and again while it puts snapshots in place.

using namespace Quillory::SavedDataManager;
using engine::DataFolder;
using engine::Files;
using Quillory::SavedData;
using Controller = GameSnapshotController;

namespace {

/// Each state has files of its own, and says its name in all of them.
void BecomeState(const std::string& name, int fileCount) {
    Controller::ResetSavedData();
    SavedData::Init(true);
    SavedData::SetString("state", name);
    std::filesystem::create_directories(DataFolder::Persistent() / "media");
    for (int i = 0; i < fileCount; ++i)
        Files::Write(DataFolder::Persistent() / "media" / std::to_string(i), name);
    Controller::CreateSnapshot(name, SnapshotStorageType::Local);
}

/// Such as "B 7": the name that everything says, and the number of files.
std::string FindState() {
    std::set<std::string> names{SavedData::GetString("state", "none")};
    const auto files = Files::List(DataFolder::Persistent() / "media");
    for (const auto& file : files) names.insert(Files::Read(file).value_or("unreadable"));
    std::string state;
    for (const std::string& name : names) state += name + " ";
    return state + std::to_string(files.size());
}

[[noreturn]] void PlayUntilKilled(const std::filesystem::path& folder) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    DataFolder::Set(folder / "data");
    Controller::CleanUp();
    const bool isClean = !std::filesystem::exists(Controller::WorkFolder());
    SavedData::Init(false);
    if (Controller::GetLocalSnapshots().empty()) {
        BecomeState("A", 20);
        BecomeState("B", 7);
    }
    const std::string state = FindState();
    Files::Write(folder / "found", state + (isClean ? "" : " and a leftover"));
    for (bool loadsA = !state.starts_with("A");; loadsA = !loadsA)
        Controller::Load(*Controller::GetLocalSnapshot(loadsA ? "A" : "B"));
}

}

TEST(KilledSnapshot, LeavesTheOldOrTheNewStateWhole) {
    // Each game chooses its own folder, so this process must not.
    const auto folder = std::filesystem::path(std::getenv("XDG_DATA_HOME")) / "killed-snapshot";
    std::filesystem::create_directories(folder);

    const auto replacement = folder / "data/snapshots-under-way/replacement";
    std::mt19937 random(1);
    std::set<std::string> found;
    int unfinished = 0;
    for (int kill = 0; kill < 40; ++kill) {
        Files::Delete(folder / "found");
        // A copy of this process, in which nothing has started yet.
        const pid_t game = fork();
        if (game == 0) PlayUntilKilled(folder);
        while (!std::filesystem::exists(folder / "found")) {
            ASSERT_EQ(waitpid(game, nullptr, WNOHANG), 0) << "the game ended by itself";
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        found.insert(*Files::Read(folder / "found"));
        // Each lies there from one step of the way on.
        const char* const step = std::array{"new", "old", "arriving", "gone"}[kill % 4];
        while (!std::filesystem::exists(replacement / step)) std::this_thread::yield();
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 5'000));
        ::kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        unfinished += std::filesystem::exists(replacement / "old");
    }
    EXPECT_THAT(found, testing::ElementsAre("A 20", "B 7"));
    EXPECT_GT(unfinished, 5) << "the kills came at the wrong time";
}
