#include <gmock/gmock.h>
#include <sched.h>
#include <spawn.h>
#include <sys/mount.h>
#include <sys/statvfs.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "engine/files/Files.h"
#include "quillory/base/saved_data/PendingSaves.h"
#include "quillory/base/saved_data/SavedData.h"

using engine::DataFolder;
using Quillory::PendingSaves;
using Quillory::SavedData;

namespace {

constexpr const char* FreeVariable = "FULL_DISK_FREE";
/// How the process of one disk ends.
enum Ending { FoundOldMoment = 10, FoundNewMoment, FoundMixture, HasNoDisk };

/// A game of its own on the disk, from start to end. Gives what `play` gives.
template <class F>
int Play(const std::filesystem::path& disk, F play) {
    const pid_t game = fork();
    if (game == 0) {
        DataFolder::Set(disk);
        SavedData::Init(false);
        const int result = play();
        PendingSaves::Finish();
        std::exit(result);
    }
    int status = 0;
    waitpid(game, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

void FillUpTo(const std::filesystem::path& disk, std::size_t free) {
    struct statvfs facts{};
    statvfs(disk.c_str(), &facts);
    std::ofstream(disk / "films") << std::string(facts.f_bavail * facts.f_bsize - free, 'x');
}

/// An animal is won while only so many bytes are free: an egg goes, an animal comes, a number grows.
Ending WinOnDisk(const std::filesystem::path& disk, std::size_t free) {
    // In a world of its own, where anybody is root.
    const std::string user = "0 " + std::to_string(geteuid()) + " 1";
    const std::string group = "0 " + std::to_string(getegid()) + " 1";
    if (unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0) return HasNoDisk;
    std::ofstream("/proc/self/uid_map") << user;
    std::ofstream("/proc/self/setgroups") << "deny";
    std::ofstream("/proc/self/gid_map") << group;
    if (mount("none", disk.c_str(), "tmpfs", 0, "size=2m") != 0) return HasNoDisk;
    Play(disk, [] {
        SavedData::SetInt("level", 1);
        SavedData::SetInt("egg", 1);
        return SavedData::Save();
    });
    FillUpTo(disk, free);
    Play(disk, [] {
        SavedData::SetInt("level", 2);
        SavedData::DeleteKey("egg");
        SavedData::SetInt("animal", 1);
        return SavedData::Save();
    });
    return Ending(Play(disk, [] {
        const std::array found{SavedData::GetInt("level", 0), SavedData::GetInt("egg", 0),
                               SavedData::GetInt("animal", 0)};
        return found == std::array{1, 1, 0}   ? FoundOldMoment
               : found == std::array{2, 0, 1} ? FoundNewMoment
                                              : FoundMixture;
    }));
}

}

TEST(FullDisk, LeavesOneMomentWholeAndTheNewerWhereThereIsRoomForIt) {
    if (const char* free = std::getenv(FreeVariable)) {
        const auto disk = std::filesystem::temp_directory_path() / ("disk-" + std::to_string(getpid()));
        std::filesystem::create_directories(disk);
        const Ending ending = WinOnDisk(disk, std::stoul(free));
        umount(disk.c_str());
        std::filesystem::remove(disk);
        _exit(ending);
    }

    for (const std::size_t kilobytes : {0, 4, 8, 16, 32, 64, 100, 120, 200, 300, 400, 1000}) {
        setenv(FreeVariable, std::to_string(kilobytes * 1024).c_str(), 1);
        const char* arguments[] = {"game", "--gtest_filter=FullDisk.*", nullptr};
        pid_t player = 0;
        ASSERT_EQ(
            posix_spawn(&player, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), environ),
            0);
        int status = 0;
        waitpid(player, &status, 0);
        if (WEXITSTATUS(status) == HasNoDisk) GTEST_SKIP() << "This machine lets nobody make a disk";
        if (kilobytes < 16) {
            EXPECT_THAT(WEXITSTATUS(status), testing::AnyOf(FoundOldMoment, FoundNewMoment)) << kilobytes;
        } else {
            EXPECT_EQ(WEXITSTATUS(status), FoundNewMoment) << "with " << kilobytes << " KB free";
        }
    }
}
