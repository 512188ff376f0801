#include <fcntl.h>
#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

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
constexpr int FramesInTwoSeconds = 120;
constexpr const char* FolderVariable = "KILLED_GAME_FOLDER";

std::string Key(int step) {
    return "key " + std::to_string(step % KeyCount);
}

/// Lies in a file that both processes see, so it tells of the game's last moment.
struct Life {
    /// What the game found when it started; empty until then.
    std::atomic<bool> hasStarted;
    int found[KeyCount];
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

void PlayUntilKilled(const std::filesystem::path& folder) {
    Life& life = SharedLife(folder);
    DataFolder::Set(folder / "data");
    engine::Time::SetStepped(true);
    SavedData::Init(false);
    for (int i = 0; i < KeyCount; ++i) life.found[i] = SavedData::GetInt(Key(i), 0);
    life.hasStarted = true;

    while (true) {
        const int step = life.lastStep + 1;
        SavedData::SetInt(Key(step), step);
        life.lastStep = step;
        engine::Frame::Run(1 / 60.0);
        SavedData::Update();
        // Time flies, but not while something is being written.
        if (engine::IsWorkUnderWay()) std::this_thread::sleep_for(std::chrono::microseconds(16667));
    }
}

pid_t StartGame() {
    static const auto silence = [] {
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_addopen(&actions, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
        return actions;
    }();
    const char* arguments[] = {"game", "--gtest_filter=KilledGame.*", nullptr};
    pid_t game = 0;
    EXPECT_EQ(posix_spawn(&game, "/proc/self/exe", &silence, nullptr, const_cast<char**>(arguments), environ),
              0);
    return game;
}

}

TEST(KilledGame, RemembersAllThatIsOlderThanTwoSeconds) {
    if (const char* folder = std::getenv(FolderVariable)) PlayUntilKilled(folder);

    const auto folder = DataFolder::Get() / "killed";
    std::filesystem::create_directories(folder);
    setenv(FolderVariable, folder.c_str(), 1);
    Life& life = SharedLife(folder);
    std::mt19937 random(1);
    int expected[KeyCount] = {};
    for (int kill = 0; kill < 100; ++kill) {
        life.hasStarted = false;
        const int firstStep = life.lastStep + 1;
        const pid_t game = StartGame();
        // Every fifth may not get as far as playing; the others play for up to four seconds.
        const int steps = kill % 5 == 0 ? 0 : 1 + static_cast<int>(random() % (2 * FramesInTwoSeconds));
        while (life.lastStep < firstStep + steps - 1) {
            ASSERT_EQ(waitpid(game, nullptr, WNOHANG), 0) << "the game ended by itself";
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 50'000));
        ::kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        if (!life.hasStarted) continue;

        for (int i = 0; i < KeyCount; ++i) {
            ASSERT_GE(life.found[i], expected[i]) << "in the start after " << kill << " kills";
            expected[i] = life.found[i];
        }
        for (int step = firstStep; step <= life.lastStep - FramesInTwoSeconds; ++step)
            expected[step % KeyCount] = step;
    }
    unsetenv(FolderVariable);
    EXPECT_GT(expected[0], 100 * KeyCount) << "the games lived too briefly to save anything";
}
