#include <spawn.h>
#include <sys/wait.h>

#include <fstream>

#include "quillory/browser/BrowserStage.h"

// A game is killed while it shows a page.

using engine::DataFolder;
using engine::Files;

namespace {

constexpr const char* FolderVariable = "KILLED_BROWSER_FOLDER";

/// Of the game that is killed, so that nothing of it stays.
struct DataBesideTheTest {
    DataBesideTheTest() {
        if (const char* folder = std::getenv(FolderVariable)) DataFolder::Set(std::string(folder) + "/data");
    }
};

class KilledBrowser : DataBesideTheTest, public Quillory::BrowserStage {
protected:
    void ShowPageUntilKilled(const std::filesystem::path& folder) {
        browser.OpenURL(address + "/first");
        if (RunUntilEvent("finished " + address + "/first")) Files::Write(folder / "shown", "");
        while (!RunUntil([] { return false; })) continue;
    }
    /// Processes with this text among their arguments.
    static int CountProcesses(const std::string& text) {
        int count = 0;
        for (const auto& process : std::filesystem::directory_iterator("/proc")) {
            std::ifstream file(process.path() / "cmdline");
            std::ostringstream arguments;
            arguments << file.rdbuf();  // nothing where the process has just ended
            count += arguments.str().find(text) != std::string::npos;
        }
        return count;
    }
};

}

TEST_F(KilledBrowser, EndsWithItsGame) {
    if (const char* folder = std::getenv(FolderVariable)) ShowPageUntilKilled(folder);

    const auto folder = DataFolder::Get() / "killed-browser";
    std::filesystem::create_directories(folder);
    setenv(FolderVariable, folder.c_str(), 1);
    const char* arguments[] = {"game", "--gtest_filter=KilledBrowser.*", nullptr};
    pid_t game = 0;
    ASSERT_EQ(posix_spawn(&game, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), environ),
              0);
    EXPECT_TRUE(RunUntil([&] { return std::filesystem::exists(folder / "shown"); }));
    const std::string profiles = folder / "data/native/browser";
    EXPECT_GT(CountProcesses(profiles), 0);
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    EXPECT_TRUE(RunUntil([&] { return CountProcesses(profiles) == 0; }));
}
