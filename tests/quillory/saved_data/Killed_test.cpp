#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <random>
#include <thread>

#include "engine/files/Files.h"
#include "engine/objects/Frame.h"
#include "engine/time/BackgroundWork.h"
#include "engine/time/Time.h"
#include "quillory/base/saved_data/SavedData.h"

using engine::DataFolder;
using Quillory::SavedData;

namespace {

constexpr int KeyCount = 40;
/// A save comes after a second, and a busy disk takes up to two.
constexpr int FramesInThreeSeconds = 180;
/// There after odd steps only.
constexpr const char* OddKey = "odd";

std::string Key(int step) {
    return "key " + std::to_string(step % KeyCount);
}

/// Lies in a file that both processes see, so it tells of the game's last moment.
struct Life {
    /// What the game found when it started; empty until then.
    std::atomic<bool> hasStarted;
    int found[KeyCount];
    int foundOdd;
    /// Each frame is a step that saves its own number.
    std::atomic<int> lastStep;
};

Life& SharedLife(const std::filesystem::path& folder) {
    const int file = open((folder / "life").c_str(), O_RDWR | O_CREAT, 0600);
    EXPECT_EQ(ftruncate(file, sizeof(Life)), 0);
    void* memory = mmap(nullptr, sizeof(Life), PROT_READ | PROT_WRITE, MAP_SHARED, file, 0);
    close(file);
    return *static_cast<Life*>(memory);
}

[[noreturn]] void PlayUntilKilled(const std::filesystem::path& folder) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    Life& life = SharedLife(folder);
    DataFolder::Set(folder / "data");
    engine::Time::SetStepped(true);
    SavedData::Init(false);
    for (int i = 0; i < KeyCount; ++i) life.found[i] = SavedData::GetInt(Key(i), 0);
    life.foundOdd = SavedData::GetInt(OddKey, 0);
    life.hasStarted = true;

    while (true) {
        const int step = life.lastStep + 1;
        SavedData::SetInt(Key(step), step);
        if (step % 2 == 0) {
            SavedData::DeleteKey(OddKey);
        } else {
            SavedData::SetInt(OddKey, step);
        }
        life.lastStep = step;
        engine::Frame::Run(1 / 60.0);
        SavedData::Update();
        // Time flies, but not while something is being written.
        if (engine::IsWorkUnderWay()) std::this_thread::sleep_for(std::chrono::microseconds(16667));
    }
}

/// In a copy of this process, in which nothing has started yet.
pid_t StartGame(const std::filesystem::path& folder) {
    const pid_t game = fork();
    if (game == 0) PlayUntilKilled(folder);
    return game;
}

}

TEST(KilledGame, FindsOneMomentOfItsLastSecondsWholly) {
    // Each game chooses its own folder, so this process must not.
    const auto folder = std::filesystem::path(std::getenv("XDG_DATA_HOME")) / "killed";
    std::filesystem::create_directories(folder);
    Life& life = SharedLife(folder);
    std::mt19937 random(1);
    std::array<int, KeyCount> moment{};
    int firstOfLastGame = 1;
    int lastOfLastGame = 0;
    for (int kill = 0; kill < 100; ++kill) {
        life.hasStarted = false;
        const int firstStep = life.lastStep + 1;
        const pid_t game = StartGame(folder);
        // Every fifth may not get as far as playing; the others play for up to six seconds.
        const int steps = kill % 5 == 0 ? 0 : 1 + static_cast<int>(random() % (2 * FramesInThreeSeconds));
        while (life.lastStep < firstStep + steps - 1) {
            ASSERT_EQ(waitpid(game, nullptr, WNOHANG), 0) << "the game ended by itself";
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 50'000));
        ::kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        if (!life.hasStarted) continue;

        const int newest = *std::ranges::max_element(life.found);
        const int safe = lastOfLastGame - FramesInThreeSeconds;
        if (safe >= firstOfLastGame)  // briefer games may leave nothing
            ASSERT_GE(newest, safe) << "in the start after " << kill << " kills";
        for (int step = firstOfLastGame; step <= newest; ++step) moment[step % KeyCount] = step;
        ASSERT_THAT(life.found, testing::ElementsAreArray(moment)) << "after " << kill << " kills";
        ASSERT_EQ(life.foundOdd, newest % 2 == 0 ? 0 : newest) << "after " << kill << " kills";
        firstOfLastGame = firstStep;
        lastOfLastGame = life.lastStep;
    }
    EXPECT_GT(moment[0], 100 * KeyCount) << "the games lived too briefly to save anything";
}
